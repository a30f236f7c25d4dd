import { afterEach, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import page from '../../../index.html?raw';
import { setTheme } from './theme';

afterEach(() => localStorage.clear());

/** Returns the theme that the page's inline script sets before any other script runs. */
function lookOfFirstPaint() {
  delete document.documentElement.dataset.look;
  const script = document.createElement('script');
  script.text = /<script>(.*?)<\/script>/s.exec(page)?.[1] ?? '';
  document.head.append(script);
  return document.documentElement.dataset.look ?? 'dark';
}

test('applies the chosen theme before the first paint', async () => {
  await initKvStore();
  expect(lookOfFirstPaint()).toBe('dark');
  setTheme({ mode: 'light' });
  expect(lookOfFirstPaint()).toBe('light');
  setTheme({ mode: 'dark' });
  expect(lookOfFirstPaint()).toBe('dark');
});
