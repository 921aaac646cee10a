/*
 * Shows what the push workbench has found out about the native bridge. It runs nothing itself:
 * each value comes from the findings that the parent passes in. Until a test has filled its
 * finding, the section shows a hint that names the button to press. The sections are independent
 * of each other, so the tests can be run in any order as far as this display goes.
 */
import type { Findings } from '@/lib/notifications/push-debug/workbench'
import { DebugSection, Output, Rows } from './debug-parts'

/**
 * Shared by the three outputs of the plugin map section, which all point to the same button.
 */
const PRESS_PLUGIN_MAP = '(press Dump plugin map)'

/** The state that the native shell's bridge and its push plugin report. */
export function BridgeSections({ findings }: { findings: Findings }) {
  return (
    <>
      <DebugSection title="Direct plugin call results">
        <Rows
          rows={{ 'checkPermissions()': findings.permissionsResult ?? '(press Test checkPermissions())' }}
        />
        <Output caption="Last direct error" text={findings.lastError} hint="(none)" />
      </DebugSection>
      <DebugSection title="Direct API calls">
        <Output
          caption="checkPermissions()"
          text={findings.checkPermissionsCall}
          hint="(press Call checkPermissions())"
        />
        <Output
          caption="requestPermissions()"
          text={findings.requestPermissionsCall}
          hint="(press Call requestPermissions())"
        />
        <Output caption="register()" text={findings.registerCall} hint="(press Call register())" />
      </DebugSection>
      <DebugSection
        title="Native bridge snapshot"
        about="What the shell's native view holds: the registered plugins and the push plugin's handle."
      >
        <Output text={findings.nativeSnapshot} hint="(press Read native push snapshot)" />
      </DebugSection>
      <DebugSection
        title="Bridge runtime objects"
        about="The injected and the built-in bridge, with plugin headers and plugin map, beside the native registry."
      >
        <Output text={findings.runtimeDump} hint="(press Dump runtime objects)" />
      </DebugSection>
      <DebugSection title="Plugin map">
        <Output caption="Plugin keys" text={findings.pluginsDump} hint={PRESS_PLUGIN_MAP} />
        <Output caption="Plugin header names" text={findings.headersDump} hint={PRESS_PLUGIN_MAP} />
        <Output caption="Availability matrix" text={findings.availabilityMatrix} hint={PRESS_PLUGIN_MAP} />
      </DebugSection>
      <DebugSection
        title="Package versions"
        about="The packages of the shell's bridge that this build depends on."
      >
        <Output text={findings.versionDump} hint="(press Dump package versions)" />
      </DebugSection>
    </>
  )
}
