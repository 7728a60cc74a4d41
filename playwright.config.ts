import { defineConfig } from '@playwright/test'
import { chromiumPath } from './build/chromium'

export default defineConfig({
  testDir: 'journeys',
  testMatch: '*.journey.ts',
  // What two people do together takes a busy machine a minute.
  timeout: 150_000,
  expect: { timeout: 10_000 },
  fullyParallel: false,
  workers: 4,
  // A busy machine may starve a browser now and then. What needed its second try is listed as flaky: look into it.
  retries: 1,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    launchOptions: {
      executablePath: chromiumPath(),
      // The suggestions below the address bar are a page as well, which draws all the time though nobody sees it.
      args: ['--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup'],
    },
    // Filming each page takes longer than the journeys do; what a page held at each step tells as much.
    trace: { mode: 'retain-on-failure', screenshots: false },
  },
})
