import { routes as addressBook } from '@/features/addressBook';
import { routes as assets, recordPages as fundRecords } from '@/features/assets';
import { routes as auth } from '@/features/auth';
import { routes as coinSearch } from '@/features/coinSearch';
import { routes as coupons } from '@/features/coupons';
import { routes as deposit } from '@/features/deposit';
import { routes as futures, recordPages as futuresRecords } from '@/features/futures';
import { routes as identity } from '@/features/identity';
import { routes as inbox } from '@/features/inbox';
import { routes as invitations } from '@/features/invitations';
import { routes as kline } from '@/features/kline';
import { routes as liveActivity } from '@/features/liveActivity';
import { routes as market } from '@/features/market';
import { routes as membership } from '@/features/membership';
import { routes as mine } from '@/features/mine';
import { routes as moneyRecords } from '@/features/moneyRecords';
import { routes as notices } from '@/features/notices';
import { routes as quickEntries } from '@/features/quickEntries';
import { routes as redPackets } from '@/features/redPackets';
import { routes as scan } from '@/features/scan';
import { routes as search } from '@/features/search';
import { routes as security } from '@/features/security';
import { routes as spot, recordPages as spotRecords } from '@/features/spot';
import { routes as support } from '@/features/support';
import { routes as transfer } from '@/features/transfer';
import { routes as webPages } from '@/features/webPages';
import { routes as withdrawal } from '@/features/withdrawal';
import type { FeatureRoutes } from '@/navigation';
import { provideRecordPages } from '@/views/records';

/** The screens of all features: each adds the `routes` that it exports. */
export const featureRoutes: readonly FeatureRoutes[] = [
  assets,
  auth,
  coinSearch,
  coupons,
  deposit,
  futures,
  inbox,
  identity,
  invitations,
  kline,
  liveActivity,
  market,
  membership,
  mine,
  moneyRecords,
  notices,
  quickEntries,
  redPackets,
  scan,
  search,
  security,
  spot,
  support,
  transfer,
  webPages,
  withdrawal,
  addressBook,
];

provideRecordPages(fundRecords, spotRecords, futuresRecords);
