import { afterEach, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import page from '../../../index.html?raw';
import { setTheme } from './theme';

afterEach(() => localStorage.clear());

/** Runs the page's inline script, which sets the theme before any other script runs. */
function runThemeScript() {
  delete document.documentElement.dataset.colourScheme;
  const script = document.createElement('script');
  script.text = /<script>(.*?)<\/script>/s.exec(page)?.[1] ?? '';
  document.head.append(script);
  return document.documentElement.dataset.colourScheme ?? 'dark';
}

test('applies the chosen theme before the first paint', async () => {
  await initKvStore();
  expect(runThemeScript()).toBe('dark');
  setTheme({ mode: 'light' });
  expect(runThemeScript()).toBe('light');
  setTheme({ mode: 'dark' });
  expect(runThemeScript()).toBe('dark');
});
