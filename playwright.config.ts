import { defineConfig } from '@playwright/test'
import { chromiumPath } from './build/chromium'

export default defineConfig({
  testDir: 'journeys',
  testMatch: '*.journey.ts',
  // Journeys with two users take a minute on a busy machine.
  timeout: 150_000,
  expect: { timeout: 10_000 },
  fullyParallel: false,
  workers: 4,
  // On a busy machine a browser is sometimes too slow. A journey that passes only at the second attempt is listed as
  // flaky: look into it.
  retries: 1,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    launchOptions: {
      executablePath: chromiumPath(),
      // Disables the suggestions of the address bar: the browser renders them all the time as a hidden page.
      args: [
        '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup',
        // Like browsers before summer 2026, which remember a failed `import()` until the app is reloaded.
        ...(process.env.CONTRACT_ONLY ? ['--disable-blink-features=ModuleMapDoNotCacheFailedFetch'] : []),
      ],
    },
    // Screenshots take long. The trace contains the content of the page at each step without them.
    trace: { mode: 'retain-on-failure', screenshots: false },
  },
})
