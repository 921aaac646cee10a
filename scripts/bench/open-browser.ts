/*
 * Launches Playwright's Chromium from the executable that `requireChromium` returns.
 */
import { chromium } from '@playwright/test'
import { requireChromium } from '../chromium.ts'

export const openBrowser = () => chromium.launch({ executablePath: requireChromium() })
