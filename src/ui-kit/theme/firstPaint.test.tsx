import { afterEach, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import page from '../../../index.html?raw';
import { chooseTheme } from './theme';

afterEach(() => localStorage.clear());

/** What the page's own script finds, before any other has run. */
function lookOfFirstPaint() {
  delete document.documentElement.dataset.look;
  const script = document.createElement('script');
  script.text = /<script>(.*?)<\/script>/s.exec(page)?.[1] ?? '';
  document.head.append(script);
  return document.documentElement.dataset.look ?? 'dark';
}

test('the page knows the chosen look before its first paint', async () => {
  await initKvStore();
  expect(lookOfFirstPaint()).toBe('dark');
  chooseTheme({ mode: 'light' });
  expect(lookOfFirstPaint()).toBe('light');
  chooseTheme({ mode: 'dark' });
  expect(lookOfFirstPaint()).toBe('dark');
});
