/*
 * Tells from the list of linked accounts whether a requested link or unlink has taken effect.
 * `toggleAccountLink` hands it over with each request.
 */
import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchLinkedAccounts } from './linkedAccounts';

interface ExpectedLink {
  /** The exchange's name for the service, such as `GOOGLE`. */
  readonly type: string;
  readonly isLinked: boolean;
  /** Display name of the service. */
  readonly shown?: string;
}

export const accountLinkLookUp = defineLookUp('linkedAccount', {
  title: ({ isLinked, shown }: ExpectedLink) =>
    titleWith(
      l10nTranslate(isLinked ? 'mine_personalThirdBindBind' : 'mine_personalThirdBindUnbind'),
      shown,
    ),
  async find({ type, isLinked }) {
    const account = (await fetchLinkedAccounts()).find(
      (linkedAccount) => linkedAccount.thirdLoginType === type,
    );
    // Null means unknown. Without this, the fallback below would count it as not linked.
    if (account?.binding === null)
      throw new Error('The exchange has not sent whether the account is linked');
    // A service that is missing from the list counts as not linked, which confirms an unlink but
    // not a link.
    return (account?.binding ?? false) === isLinked;
  },
  openRecords: () => push('/securityHome'),
});
