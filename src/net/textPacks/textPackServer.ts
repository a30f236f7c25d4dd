import { lenientList, optional, record, scalarText } from '@/lib/read';
import { toExchangeLocale } from '@/texts';
import type { PackDescriptor, PackServer } from '@/texts/packs/updatePack';
import { post, responseIsSuccess } from '../http';
import { fetchFile } from './fetchFile';

/** Maximum size of a text pack, several times that of all texts in the app. */
const MAX_PACK_BYTES = 8 * 1024 * 1024;

const optionalText = optional(scalarText, '');
const readPacks = lenientList(
  record<PackDescriptor>({
    version: optionalText,
    fileUrl: optionalText,
    language: optionalText,
    hashCode: optionalText,
  }),
);

/** Source of new texts, which the exchange publishes between versions of the app. */
export const textPackServer: PackServer = {
  async listPacks(locale) {
    const response = await post('/operations/api/app/language/download', {
      body: { languageList: [toExchangeLocale(locale).replace('-', '_')] },
      read: readPacks,
    });
    return (responseIsSuccess(response) && response.data) || [];
  },
  fetchFile: (url) => fetchFile(url, MAX_PACK_BYTES),
};
