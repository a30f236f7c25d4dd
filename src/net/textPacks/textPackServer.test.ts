/*
 * Tests the listing and download of text packs against a fresh local exchange, including the
 * failures that callers see: a failed listing gives an empty list, whereas a failed download
 * rejects.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { connectTo } from '../http/testing/connectTo';
import { fetchFile } from './fetchFile';
import { textPackServer } from './textPackServer';

let exchange: TestExchange;

beforeEach(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
});
afterEach(() => exchange.close());

test('lists the text packs of a language and loads their files', async () => {
  expect(await textPackServer.listPacks('zh-Hans-CN')).toEqual([]);
  const texts = { common_cancel: '算了' };
  beginScenario(exchange.exchange(), 'new texts', { language: 'zh_CN', version: 3, texts });
  expect(await textPackServer.listPacks('en-US')).toEqual([]);

  const [pack] = await textPackServer.listPacks('zh-Hans-CN');
  expect(pack).toMatchObject({ version: '3', language: 'zh_CN' });
  // If no pack was listed, the empty URL fails the check for HTTP, and the test with it.
  const file = await textPackServer.fetchFile(pack?.fileUrl ?? '');
  expect(JSON.parse(new TextDecoder().decode(file))).toMatchObject(texts);
  // `hashCode` is the MD5 of the file's bytes in hexadecimal, so the bytes must arrive unchanged.
  expect(createHash('md5').update(file).digest('hex')).toBe(pack?.hashCode);

  // Calls the function directly, as `textPackServer` has a fixed limit of 8 MiB.
  await expect(fetchFile(pack?.fileUrl ?? '', 10)).rejects.toThrow('larger than 10 bytes');
  await expect(textPackServer.fetchFile(`${exchange.url}/none`)).rejects.toThrow('status 404');
  await expect(textPackServer.fetchFile('file:///etc/passwd')).rejects.toThrow('not an HTTP URL');
  await exchange.close();
  expect(await textPackServer.listPacks('zh-Hans-CN')).toEqual([]);
});
