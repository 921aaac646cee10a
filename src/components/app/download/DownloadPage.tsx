/*
 * Offers the Android package for download, with its release facts, the news and the install steps.
 * `DownloadPage` adapts to where it runs: Android browsers get a notice recommending the app, and
 * the native app gets a comparison of installed and latest version. The release facts come from
 * one data module, so the card and the comparison show the same version and build. A click on the
 * download button goes through `download`, which checks that the file can be reached before the
 * browser is sent to it.
 */
import {
  BellRingIcon,
  CalendarIcon,
  CheckIcon,
  DownloadIcon,
  HardDriveIcon,
  PackageIcon,
  ShieldCheckIcon,
  SmartphoneIcon,
  SparklesIcon,
} from 'lucide-react'
import type { MouseEvent, ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { APK_SIZE, APP_VERSION, BUILD_NUMBER, RELEASE_DATE, WHATS_NEW } from '@/data/android-release'
import { useInstalledVersion } from '@/lib/app/native/use-installed-version'
import { messageOf } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { useMounted } from '@/lib/base/use-mounted'

/** The file name has no version: each new package replaces the last one. */
export const ANDROID_APK_DOWNLOAD_URL = `${import.meta.env.VITE_SUPABASE_URL}/storage/v1/object/public/apk/holvane-android-beta.apk`

/**
 * Shown in this order and numbered by position, so a new step needs no number. The titles serve as
 * React keys and must differ. The first text says "above", which holds only while the instructions
 * come after the download button.
 */
const STEPS = [
  { title: 'Download APK', text: 'Tap the Download APK button above on your Android device.' },
  {
    title: 'Allow Install from Unknown Sources',
    text: 'If prompted, enable installs from your browser or file manager in Android Settings.',
  },
  {
    title: 'Install Holvane',
    text: 'Open the downloaded file and tap Install. Launch Holvane when finished.',
  },
]

export function DownloadPage() {
  const { installed, isNative } = useInstalledVersion()
  // `useMounted()` must stay first: behind `&&` it would be skipped on some renders, which breaks
  // the order of hooks. It also guards `navigator`, which is read only once the component is
  // mounted. The pattern ignores case, so a user agent containing "Android" matches.
  const isAndroidBrowser = useMounted() && !isNative && /android/i.test(navigator.userAgent)
  return (
    <>
      {isAndroidBrowser && <AppNotice />}
      <LatestPackage>{isNative && <InstalledVersion installed={installed} />}</LatestPackage>
      <WhatsNew />
      <InstallInstructions />
      <p className="mt-6 text-pretty text-center text-ink-faint text-xs">
        Having trouble? Make sure your device runs Android 8.0 or newer.
      </p>
    </>
  )
}

function AppNotice() {
  return (
    <div className="mb-4 flex gap-3 rounded-md bg-gold/10 p-3.5 text-ink-soft text-md">
      <BellRingIcon aria-hidden className="size-5 shrink-0 text-gold" />
      <p>
        For the best Holvane experience, install the <b className="text-ink">Holvane Android app</b>.
        Recommended for reliable push notifications and full app features.
      </p>
    </div>
  )
}

/**
 * The children appear between the facts and the button. Outside the native app they are `false`,
 * which React renders as nothing.
 */
function LatestPackage({ children }: { children: ReactNode }) {
  // The link keeps its real `href` although `download` handles the click, so the browser's own
  // link functions, such as copying the address, still work.
  return (
    <Panel className="p-4">
      <div className="flex items-center gap-3">
        <span className="grid size-12 shrink-0 place-items-center rounded-md bg-gold/13 text-gold">
          <SmartphoneIcon aria-hidden />
        </span>
        <div>
          <h1 className="text-xl">Holvane Android</h1>
          <p className="text-ink-soft text-sm">Official APK — beta channel</p>
        </div>
      </div>
      <ul className="my-4 flex flex-wrap gap-1.5">
        <Fact icon={<PackageIcon aria-hidden />}>v{APP_VERSION}</Fact>
        <Fact>Build {BUILD_NUMBER}</Fact>
        <Fact icon={<CalendarIcon aria-hidden />}>{RELEASE_DATE}</Fact>
        <Fact icon={<HardDriveIcon aria-hidden />}>{APK_SIZE}</Fact>
      </ul>
      {children}
      <Button variant="main" asChild className="w-full">
        <a href={ANDROID_APK_DOWNLOAD_URL} download onClick={download}>
          <DownloadIcon aria-hidden />
          Download APK
        </a>
      </Button>
      <p className="mt-2 text-pretty text-center text-ink-faint text-xs">
        Tapping the button starts the APK download. Only available on Android.
      </p>
    </Panel>
  )
}

/**
 * Starts the download if the file exists. Until the operator has uploaded it, its URL only shows a raw
 * storage error.
 */
async function download(event: MouseEvent) {
  // Must run before the first `await`. By the time the request has answered, the browser would
  // already have followed the link.
  event.preventDefault()
  try {
    // Resolves as soon as the response headers are there. An error status such as 404 doesn't
    // throw, so it is told apart by `ok` below; only a failed request ends up in `catch`.
    const response = await fetch(ANDROID_APK_DOWNLOAD_URL)
    // Only the status is needed. Without the cancellation, the package could be transferred here
    // and then again by the actual download.
    void response.body?.cancel()
    // Hands the URL to the browser, which downloads the file itself instead of the page holding it
    // in memory.
    if (response.ok) window.location.assign(ANDROID_APK_DOWNLOAD_URL)
    else toast.message("The Android app isn't available yet.")
  } catch (error) {
    // Reached if the request itself fails, for example without a connection. That is kept apart
    // from the message for a file that isn't there yet.
    toast.error(messageOf(error))
  }
}

/**
 * Used only inside the native app. If the installed version can't be told, `installed` is `null`
 * and the first line reads "Unknown".
 */
function InstalledVersion({ installed }: { installed: string | null }) {
  return (
    <div className="mb-4 rounded-md bg-ink/5 p-3.5">
      <DefinitionList>
        <Definition term="Installed Version">{installed || 'Unknown'}</Definition>
        <Definition term="Latest Version">
          v{APP_VERSION} ({BUILD_NUMBER})
        </Definition>
      </DefinitionList>
      {installed?.startsWith(APP_VERSION) ? (
        <Badge tone="good" className="mt-3">
          <CheckIcon aria-hidden />
          Up to date
        </Badge>
      ) : (
        <Badge tone="gold" className="mt-3">
          <SparklesIcon aria-hidden />
          Update available
        </Badge>
      )}
    </div>
  )
}

/**
 * The titles are the React keys, so two news items of one release must not share a title.
 */
function WhatsNew() {
  return (
    <Section title={<Heading icon={<SparklesIcon aria-hidden />}>What's New</Heading>}>
      <ul className="grid gap-3">
        {WHATS_NEW.map(({ title, description }) => (
          <li key={title} className="flex gap-3">
            <CheckIcon aria-hidden className="mt-0.5 size-4.5 shrink-0 text-good" />
            <TitledText title={title}>{description}</TitledText>
          </li>
        ))}
      </ul>
    </Section>
  )
}

/**
 * The visible number is `index + 1`, so the first step shows 1. It is hidden from screen readers
 * because the ordered list already conveys the order.
 */
function InstallInstructions() {
  return (
    <Section title={<Heading icon={<ShieldCheckIcon aria-hidden />}>Install Instructions</Heading>}>
      <ol className="grid gap-3">
        {STEPS.map(({ title, text }, index) => (
          <li key={title} className="flex gap-3">
            <span
              aria-hidden
              className="grid size-6 shrink-0 place-items-center rounded-full bg-ink/9 font-semibold text-ink-soft text-xs"
            >
              {index + 1}
            </span>
            <TitledText title={title}>{text}</TitledText>
          </li>
        ))}
      </ol>
    </Section>
  )
}

/**
 * The inner `span` holds the text together: "v" and the version are separate text nodes, but count
 * as one element next to the icon.
 */
function Fact({ icon, children }: { icon?: ReactNode; children: ReactNode }) {
  return (
    <li className="flex">
      <Badge>
        {icon}
        <span>{children}</span>
      </Badge>
    </li>
  )
}

/**
 * Sizes and colours any `svg` inside it, so callers pass their icons without classes.
 */
function Heading({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <span className="flex items-center gap-2 [&_svg]:size-4.5 [&_svg]:text-gold">
      {icon}
      {children}
    </span>
  )
}

/**
 * Shared by the news and the install steps. `min-w-0` lets the text shrink and wrap beside the
 * icon or number instead of widening the row.
 */
function TitledText({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div className="min-w-0">
      <h3>{title}</h3>
      <p className="text-ink-soft text-md">{children}</p>
    </div>
  )
}
