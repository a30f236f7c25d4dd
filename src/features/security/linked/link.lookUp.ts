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
  async find({ type, isLinked }: Wanted) {
    const account = (await fetchLinkedAccounts()).find((one) => one.thirdLoginType === type);
    if (account?.binding === null) throw new Error('link unknown');
    return (account?.binding ?? false) === isLinked;
  },
  openRecords: () => push('/securityHome'),
});
