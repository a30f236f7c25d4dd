/*
 * Lets a sent link or unlink be checked against the exchange's list of linked accounts.
 * `changeLink` passes the wanted state in, and `find` compares it with the actual one.
 */
import { lookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchLinkedAccounts } from './linkedAccounts';

interface Wanted {
  /** As the exchange names the other service. */
  readonly type: string;
  readonly isLinked: boolean;
  /** As its users call it. */
  readonly shown?: string;
}

export const findLink = lookUp('linkedAccount', {
  title: ({ isLinked, shown }: Wanted) =>
    titleWith(
      l10nTranslate(isLinked ? 'mine_personalThirdBindBind' : 'mine_personalThirdBindUnbind'),
      shown,
    ),
  async find({ type, isLinked }) {
    const account = (await fetchLinkedAccounts()).find((one) => one.thirdLoginType === type);
    // An unknown state must not pass for an answer, so the look-up fails instead.
    if (account?.binding === null) throw new Error('link unknown');
    // No entry for the service is read as not linked: true if `isLinked` is false, and false
    // otherwise.
    return (account?.binding ?? false) === isLinked;
  },
  openRecords: () => push('/securityHome'),
});
