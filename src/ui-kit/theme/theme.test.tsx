import { afterAll, beforeEach, expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { kvStore, resetKvStore } from '@/platform/storage';
import { initTheme, setTheme, theme, themeColour } from '.';
import '../styles.css';

const page = document.documentElement;

async function setDeviceTheme(value: 'light' | 'dark' | '') {
  const features = [{ name: 'prefers-color-scheme', value }];
  await cdp().send('Emulation.setEmulatedMedia', { features });
}

beforeEach(() => resetKvStore());
afterAll(() => setDeviceTheme(''));

test.each([
  ['none', {}, ['dark', '#00C383', '#F65353']],
  [
    'a mode with a capital letter, which is invalid',
    { KP_UI_ThemeMode: 'Light' },
    ['dark', '#00C383', '#F65353'],
  ],
  ['light mode', { KP_UI_ThemeMode: 'light' }, ['light', '#00C383', '#F65353']],
  ['red for rising prices', { KP_UI_KpThemePriceStyle: 'redUp' }, ['dark', '#F65353', '#00C383']],
  ['colours for colour blindness', { KP_UI_KpThemeStyle: 'cvd' }, ['dark', '#3CA0E7', '#E7B93C']],
  [
    'light mode, and swapped colours for colour blindness',
    { KP_UI_ThemeMode: 'light', KP_UI_KpThemeStyle: 'cvd', KP_UI_KpThemePriceStyle: 'redUp' },
    ['light', '#E7B93C', '#3CA0E7'],
  ],
])(
  'starts with the stored theme and price colours: %s',
  async (_, stored, [colourScheme, rise, fall]) => {
    await resetKvStore(stored);
    initTheme();
    expect([
      page.dataset.colourScheme,
      themeColour('--color-rise'),
      themeColour('--color-fall'),
    ]).toEqual([colourScheme, rise, fall]);
  },
);

test('applies a new choice immediately, stores it, and keeps the other choices', () => {
  initTheme();
  setTheme({ priceStyle: 'redUp' });
  setTheme({ mode: 'light' });
  expect(getComputedStyle(document.body).backgroundColor).toBe('rgb(246, 248, 252)');
  expect(theme.getState()).toMatchObject({ mode: 'light', style: 'normal', priceStyle: 'redUp' });
  expect(kvStore().get('KP_UI_ThemeMode')).toBe('light');
  expect(kvStore().get('KP_UI_KpThemePriceStyle')).toBe('redUp');
});

test("follows the device's theme only in system mode", async () => {
  await setDeviceTheme('light');
  initTheme();
  expect(theme.getState().colourScheme).toBe('dark');
  setTheme({ mode: 'system' });
  expect(theme.getState().colourScheme).toBe('light');
  await setDeviceTheme('dark');
  await expect.poll(() => theme.getState().colourScheme).toBe('dark');
  expect(kvStore().get('KP_UI_ThemeMode')).toBe('system');
});
