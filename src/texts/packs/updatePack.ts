import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { loadBuiltInTexts } from '../loadBuiltInTexts';
import { type LocaleTag, textPackNameOf } from '../locales';
import { parseExchangeLocale } from '../parseExchangeLocale';
import { parseTextPack } from './parseTextPack';
import { localPackVersion, storePack } from './storedPacks';

export interface PackDescriptor {
  version: string;
  fileUrl: string;
  language: string;
  /** MD5 of the file, as 32 hexadecimal digits. */
  hashCode: string;
}

/** Requests to the exchange that concern texts. The network code provides them. */
export interface PackServer {
  listPacks(locale: LocaleTag): Promise<readonly PackDescriptor[]>;
  /** Rejects if the file can't be loaded, or is larger than any pack. */
  fetchFile(url: string): Promise<Uint8Array>;
}

/**
 * Downloads and stores the pack of a language if there is a newer one. Returns whether there was.
 */
export async function updatePack(locale: LocaleTag, server: PackServer): Promise<boolean> {
  const packs = await server.listPacks(locale);
  const pack = packs.find(({ language }) => !language || parseExchangeLocale(language) === locale);
  const version = Number(pack?.version);
  if (!pack || !Number.isSafeInteger(version) || version <= localPackVersion(locale)) return false;

  const file = await server.fetchFile(pack.fileUrl);
  if (bytesToHex(md5(file)) !== pack.hashCode.toLowerCase()) {
    throw new Error(`Wrong checksum of text pack ${version} for ${locale}`);
  }
  const json = new TextDecoder('utf-8', { fatal: true }).decode(file);
  const [packLanguage, english, chinese] = await Promise.all([
    loadBuiltInTexts(textPackNameOf(locale)),
    loadBuiltInTexts('en'),
    loadBuiltInTexts('zh'),
  ]);
  const texts = parseTextPack(json, locale, { packLanguage, english, chinese });
  if (!texts) throw new Error(`No usable texts in text pack ${version} for ${locale}`);
  await storePack(locale, version, texts);
  return true;
}
