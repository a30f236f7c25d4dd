import { describeError, log } from '@/platform/log';
import { refreshTexts } from '../displayTexts';
import type { LocaleTag } from '../locales';
import { watchLocale } from '../textTable';
import { type PackServer, updatePack } from './updatePack';

/**
 * Checks for newer texts of the current language, now and whenever the language changes. Returns
 * the function that stops this.
 */
export function keepTextsUpdated(server: PackServer): () => void {
  async function update(locale: LocaleTag) {
    try {
      if (await updatePack(locale, server)) await refreshTexts(locale);
    } catch (error) {
      log.warning(`Updating the texts failed: ${describeError(error)}`);
    }
  }
  return watchLocale((locale) => void update(locale));
}
