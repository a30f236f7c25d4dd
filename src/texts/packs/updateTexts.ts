import { errorText, log } from '@/platform/log';
import { refreshTexts } from '../loadTexts';
import type { LocaleTag } from '../locales';
import { watchLocale } from '../table';
import { type PackServer, updatePack } from './updatePack';

/** Looks for newer texts of the language in force, now and whenever another one is chosen. */
export function updateTexts(server: PackServer): () => void {
  async function update(locale: LocaleTag) {
    try {
      if (await updatePack(locale, server)) await refreshTexts(locale);
    } catch (error) {
      log.warning(`texts not updated: ${errorText(error)}`);
    }
  }
  return watchLocale((locale) => void update(locale));
}
