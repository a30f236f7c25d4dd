import { lenientList, optional, record, textForm } from '@/lib/read';
import { exchangeNameOf } from '@/texts';
import type { PackDescriptor, PackServer } from '@/texts/packs/updatePack';
import { post, responseIsSuccess } from '../http';
import { fetchFile } from './fetchFile';

/** Several times what all texts of the app take. */
const LARGEST_PACK = 8 * 1024 * 1024;

const missing = optional(textForm, '');
const readPacks = lenientList(
  record<PackDescriptor>({
    version: missing,
    fileUrl: missing,
    language: missing,
    hashCode: missing,
  }),
);

/** Where published texts come from. */
export const textPackServer: PackServer = {
  async listPacks(locale) {
    const answer = await post('/operations/api/app/language/download', {
      body: { languageList: [exchangeNameOf(locale).replace('-', '_')] },
      read: readPacks,
    });
    return (responseIsSuccess(answer) && answer.data) || [];
  },
  fetchFile: (url) => fetchFile(url, LARGEST_PACK),
};
