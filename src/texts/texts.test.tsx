import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { kvStore, resetKvStore } from '@/platform/storage';
import { changeLocale, initTexts, requestLanguageTag, useText } from '.';
import { keepTextsUpdated } from './packs/keepTextsUpdated';
import { type PackDescriptor, type PackServer, updatePack } from './packs/updatePack';

const page = document.documentElement;

function Button() {
  const text = useText();
  return <button type="button">{text('common_cancel')}</button>;
}

async function start(stored: Record<string, string>) {
  await resetKvStore(stored);
  await initTexts();
  const { container } = await render(<Button />);
  return () => container.textContent;
}

test('applies a chosen language immediately, and at the next start', async () => {
  const displayedText = await start({ locale: 'en_US' });
  expect(displayedText()).toBe('Cancel');
  await changeLocale('zh-Hant-HK');
  await expect.poll(displayedText).toBe('取消');
  expect(kvStore().get('locale')).toBe('zh_Hant_HK');
  expect([page.lang, page.dir, requestLanguageTag()]).toEqual(['zh-Hant-HK', 'ltr', 'el-GR']);
  await changeLocale('fa-IR');
  expect([page.lang, page.dir, requestLanguageTag()]).toEqual(['fa-IR', 'rtl', 'fa-IR']);
  await expect.poll(displayedText).toBe('لغو');
});

test('applies the last of two quick choices', async () => {
  const displayedText = await start({ locale: 'en_US' });
  await Promise.all([changeLocale('ru-RU'), changeLocale('zh-Hans-CN')]);
  await expect.poll(displayedText).toBe('取消');
  expect(kvStore().get('locale')).toBe('zh_Hans_CN');
});

const VALID_PACK = '{"@@locale":"en_US","common_cancel":"Never mind"}';
let published: { file: string; descriptor?: Partial<PackDescriptor> };

const server: PackServer = {
  listPacks: async () => [
    {
      version: '7',
      fileUrl: 'https://files.test/en_US',
      language: 'en_US',
      hashCode: bytesToHex(md5(utf8ToBytes(published.file))).toUpperCase(),
      ...published.descriptor,
    },
  ],
  fetchFile: vi.fn(async () => utf8ToBytes(published.file)),
};

test('displays newer texts automatically, and downloads them only once', async () => {
  const displayedText = await start({ locale: 'en_US' });
  published = { file: VALID_PACK };
  const stop = keepTextsUpdated(server);
  await expect.poll(displayedText).toBe('Never mind');
  stop();

  await initTexts();
  expect(displayedText()).toBe('Never mind');
  expect(await updatePack('en-US', server)).toBe(false);
  expect(server.fetchFile).toHaveBeenCalledTimes(1);
});

test.each<[string, typeof published]>([
  ['no newer version', { file: VALID_PACK, descriptor: { version: '1' } }],
  ['a file with the wrong hash', { file: VALID_PACK, descriptor: { hashCode: '0'.repeat(32) } }],
  ['an incomplete file', { file: VALID_PACK.slice(0, -9) }],
  ['a file in another language', { file: VALID_PACK.replace('en_US', 'ru_RU') }],
])('keeps its texts if the exchange offers %s', async (_, offer) => {
  const displayedText = await start({ locale: 'en_US' });
  published = offer;
  expect(await updatePack('en-US', server).catch(() => false)).toBe(false);
  await initTexts();
  expect(displayedText()).toBe('Cancel');
});
