import { defineLookUp } from '@/data/sending';
import { dispatchDeepLink } from '@/navigation';
import { currentSession, hasFuturesAccount, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';

export const futuresAccountLookUp = defineLookUp('futuresAccount', {
  title: () => l10nTranslate('trade_enableFuture'),
  async find() {
    const { data } = await refreshSignedInUser();
    if (!data) throw new Error('Loading the user failed');
    return hasFuturesAccount(currentSession());
  },
  openRecords: () => dispatchDeepLink('main/futures'),
});
