import { execSync } from 'node:child_process'
import { defineConfig } from '@playwright/test'

const chromium =
  process.env.CHROMIUM ?? execSync('command -v chromium || command -v google-chrome').toString().trim()

export default defineConfig({
  testDir: 'journeys',
  testMatch: '*.journey.ts',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  fullyParallel: false,
  workers: 4,
  // A busy build machine may miss a limit once; what fails twice is a fault.
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    launchOptions: { executablePath: chromium },
    trace: 'retain-on-failure',
  },
})
