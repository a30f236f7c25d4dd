import { afterAll, beforeEach, expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { kvStore, resetKvStore } from '@/platform/storage';
import { chooseTheme, initTheme, theme, themeColour } from '.';
import '../styles.css';

const page = document.documentElement;

async function setDeviceLook(value: 'light' | 'dark' | '') {
  const features = [{ name: 'prefers-color-scheme', value }];
  await cdp().send('Emulation.setEmulatedMedia', { features });
}

beforeEach(() => resetKvStore());
afterAll(() => setDeviceLook(''));

test.each([
  ['nothing stored', {}, ['dark', '#00C383', '#F65353']],
  ['a mode in other letters', { KP_UI_ThemeMode: 'Light' }, ['dark', '#00C383', '#F65353']],
  ['light', { KP_UI_ThemeMode: 'light' }, ['light', '#00C383', '#F65353']],
  ['red up', { KP_UI_KpThemePriceStyle: 'redUp' }, ['dark', '#F65353', '#00C383']],
  ['colour vision', { KP_UI_KpThemeStyle: 'cvd' }, ['dark', '#3CA0E7', '#E7B93C']],
  [
    'colour vision with red up',
    { KP_UI_ThemeMode: 'light', KP_UI_KpThemeStyle: 'cvd', KP_UI_KpThemePriceStyle: 'redUp' },
    ['light', '#E7B93C', '#3CA0E7'],
  ],
])('starts with %s', async (_, stored, [look, rise, fall]) => {
  await resetKvStore(stored);
  initTheme();
  expect([page.dataset.look, themeColour('--color-rise'), themeColour('--color-fall')]).toEqual([
    look,
    rise,
    fall,
  ]);
});

test('a choice repaints at once, is kept, and leaves the other choices alone', () => {
  initTheme();
  chooseTheme({ priceStyle: 'redUp' });
  chooseTheme({ mode: 'light' });
  expect(getComputedStyle(document.body).backgroundColor).toBe('rgb(246, 248, 252)');
  expect(theme.getState()).toMatchObject({ mode: 'light', style: 'normal', priceStyle: 'redUp' });
  expect(kvStore().get('KP_UI_ThemeMode')).toBe('light');
  expect(kvStore().get('KP_UI_KpThemePriceStyle')).toBe('redUp');
});

test('only the system mode follows the device', async () => {
  await setDeviceLook('light');
  initTheme();
  expect(theme.getState().look).toBe('dark');
  chooseTheme({ mode: 'system' });
  expect(theme.getState().look).toBe('light');
  await setDeviceLook('dark');
  await expect.poll(() => theme.getState().look).toBe('dark');
  expect(kvStore().get('KP_UI_ThemeMode')).toBe('system');
});
