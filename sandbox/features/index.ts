import { assets } from './assets';
import { auth } from './auth';
import { balances } from './balances';
import { benefits } from './benefits';
import { bonuses } from './bonuses';
import { deposits } from './deposits';
import type { SandboxFeature } from './Feature';
import { favourites } from './favourites';
import { futures } from './futures';
import { futuresRecords } from './futuresRecords';
import { home } from './home';
import { identity } from './identity';
import { invitations } from './invitations';
import { klines } from './klines';
import { marketInfo } from './marketInfo';
import { marketTabs } from './marketTabs';
import { membership } from './membership';
import { messages } from './messages';
import { ownPages } from './ownPages';
import { passkeys } from './passkeys';
import { profile } from './profile';
import { redPackets } from './redPackets';
import { scan } from './scan';
import { search } from './search';
import { security } from './security';
import { session } from './session';
import { shell } from './shell';
import { spotOrders } from './spotOrders';
import { support } from './support';
import { textPacks } from './textPacks';
import { transfers } from './transfers';
import { verification } from './verification';
import { withdrawals } from './withdrawals';

/** The one list that joins the features of the exchange. */
export const features: readonly SandboxFeature[] = [
  shell,
  session,
  auth,
  verification,
  passkeys,
  security,
  scan,
  textPacks,
  marketInfo,
  marketTabs,
  home,
  search,
  klines,
  favourites,
  // Before futures: at midnight it keeps what positions are worth, whatever befalls them then.
  assets,
  balances,
  deposits,
  membership,
  messages,
  support,
  ownPages,
  profile,
  identity,
  withdrawals,
  redPackets,
  bonuses,
  benefits,
  invitations,
  transfers,
  spotOrders,
  futures,
  futuresRecords,
];
