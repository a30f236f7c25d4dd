import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { builtInPack } from '../builtInPack';
import { findNamedLocale } from '../findNamedLocale';
import { type LocaleTag, packOf } from '../locales';
import { keepPack, keptVersion } from './keptPacks';
import { reviewPack } from './reviewPack';

export interface PackDescriptor {
  version: string;
  fileUrl: string;
  language: string;
  /** MD5 of the file, as 32 hexadecimal digits. */
  hashCode: string;
}

/** The exchange as far as texts are concerned; the network above hands it in. */
export interface PackServer {
  listPacks(locale: LocaleTag): Promise<readonly PackDescriptor[]>;
  /** Rejects when the file can't be had or is larger than any pack. */
  fetchFile(url: string): Promise<Uint8Array>;
}

/** Fetches and keeps the pack of a language if there is a newer one; answers whether there was. */
export async function updatePack(locale: LocaleTag, server: PackServer): Promise<boolean> {
  const packs = await server.listPacks(locale);
  const pack = packs.find(({ language }) => !language || findNamedLocale(language) === locale);
  const version = Number(pack?.version);
  if (!pack || !Number.isSafeInteger(version) || version <= keptVersion(locale)) return false;

  const file = await server.fetchFile(pack.fileUrl);
  if (bytesToHex(md5(file)) !== pack.hashCode.toLowerCase()) {
    throw new Error(`pack ${version} of ${locale} is not the file that was announced`);
  }
  const json = new TextDecoder('utf-8', { fatal: true }).decode(file);
  const [language, english, chinese] = await Promise.all([
    builtInPack(packOf(locale)),
    builtInPack('en'),
    builtInPack('zh'),
  ]);
  const texts = reviewPack(json, locale, { language, english, chinese });
  if (!texts) throw new Error(`pack ${version} of ${locale} holds no texts of that language`);
  await keepPack(locale, version, texts);
  return true;
}
