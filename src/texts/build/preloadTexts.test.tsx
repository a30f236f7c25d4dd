import { afterEach, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import { changeLocale, type LocaleTag } from '..';
import { preloadTexts } from './preloadTexts';

afterEach(() => localStorage.clear());

test.each<[LocaleTag, string]>([
  ['zh-Hans-CN', '/zh.js'],
  ['zh-Hant-HK', '/zh-Hant.js'],
  ['ru-RU', '/en.js'],
])('for %s, preloads %s', async (locale, file) => {
  await initKvStore();
  await changeLocale(locale);
  preloadTexts({ en: '/en.js', zh: '/zh.js', 'zh-Hant': '/zh-Hant.js' });
  const links = document.querySelectorAll('link[rel=modulepreload]');
  expect([...links].at(-1)?.getAttribute('href')).toBe(file);
});
