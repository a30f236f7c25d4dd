import { routes as addressBook } from '@/features/addressBook';
import { routes as assets, recordPages as fundRecords } from '@/features/assets';
import { routes as auth } from '@/features/auth';
import { routes as buying, recordPages as buyingRecords } from '@/features/buying';
import { assetsTabPages as cardPages, routes as cards } from '@/features/cards';
import { routes as coins } from '@/features/coins';
import { routes as copying, assetsTabPages as copyingAccount } from '@/features/copying';
import { routes as deposits } from '@/features/deposits';
import { routes as earn, assetsTabPages as earnAccount } from '@/features/earn';
import { routes as floatingWindow } from '@/features/floatingWindow';
import { routes as futures, recordPages as futuresRecords } from '@/features/futures';
import { routes as identity } from '@/features/identity';
import { routes as invitations } from '@/features/invitations';
import { routes as kline } from '@/features/kline';
import { routes as liveActivity } from '@/features/liveActivity';
import { routes as markets } from '@/features/markets';
import { routes as membership } from '@/features/membership';
import { routes as messages } from '@/features/messages';
import { routes as notices } from '@/features/notices';
import { routes as profile } from '@/features/profile';
import { routes as quickEntries } from '@/features/quickEntries';
import { routes as records } from '@/features/records';
import { routes as redPackets } from '@/features/redPackets';
import { routes as rewards } from '@/features/rewards';
import { routes as scan } from '@/features/scan';
import { routes as search } from '@/features/search';
import { routes as security } from '@/features/security';
import { routes as spot, recordPages as spotRecords } from '@/features/spot';
import { routes as support } from '@/features/support';
import { routes as transfers } from '@/features/transfers';
import { routes as webPages } from '@/features/webPages';
import { routes as withdrawals } from '@/features/withdrawals';
import type { FeatureRoutes } from '@/navigation';
import { provideAssetsTabPages } from '@/views/assets';
import { provideRecordPages } from '@/views/records';

// Exported here because `startServices` loads the code of all features through this file.
export { deleteExpiredAuthenticatorKeys } from '@/features/security';

/** Routes of all features. */
export const featureRoutes: readonly FeatureRoutes[] = [
  assets,
  auth,
  buying,
  cards,
  coins,
  copying,
  rewards,
  deposits,
  earn,
  floatingWindow,
  futures,
  messages,
  identity,
  invitations,
  kline,
  liveActivity,
  markets,
  membership,
  profile,
  records,
  notices,
  quickEntries,
  redPackets,
  scan,
  search,
  security,
  spot,
  support,
  transfers,
  webPages,
  withdrawals,
  addressBook,
];

provideRecordPages(fundRecords, spotRecords, futuresRecords, buyingRecords);
provideAssetsTabPages({ ...copyingAccount, ...earnAccount, ...cardPages });
