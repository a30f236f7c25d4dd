import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchLinkedAccounts } from './linkedAccounts';

interface Wanted {
  /** As the exchange names the other service. */
  readonly type: string;
  readonly isLinked: boolean;
}

export const findLink = lookUp('linkedAccount', {
  title: () => l10nTranslate('mine_personalThirdBind'),
  find: async ({ type, isLinked }: Wanted) =>
    (await fetchLinkedAccounts()).some((one) => one.thirdLoginType === type && one.binding) ===
    isLinked,
  openRecords: () => push('/securityHome'),
});
