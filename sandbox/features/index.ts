import { addressBook } from './addressBook';
import { assets } from './assets';
import { accounts } from './assets/accounts';
import { assistant } from './assistant';
import { assistantTrading } from './assistant/assistantTrading';
import { auth } from './auth';
import { buying } from './buying';
import { cards } from './cards';
import { copying } from './copying';
import { deposits } from './deposits';
import { earn } from './earn';
import type { SandboxFeature } from './Feature';
import { futures } from './futures';
import { bonuses } from './futures/bonus';
import { futuresRecords } from './futures/records';
import { home } from './home';
import { identity } from './identity';
import { invitations } from './invitations';
import { kline } from './kline';
import { markets } from './markets';
import { favourites } from './markets/favourites';
import { marketTabs } from './markets/tabs';
import { membership } from './membership';
import { messages } from './messages';
import { networks } from './networks';
import { notices } from './notices';
import { profile } from './profile';
import { quickEntries } from './quickEntries';
import { records } from './records';
import { redPackets } from './redPackets';
import { rewards } from './rewards';
import { scan } from './scan';
import { search } from './search';
import { security } from './security';
import { passkeys } from './security/passkeys';
import { verification } from './security/verification';
import { session } from './session';
import { spot } from './spot';
import { start } from './start';
import { support } from './support';
import { texts } from './texts';
import { transfers } from './transfers';
import { webPages } from './webPages';
import { withdrawals } from './withdrawals';

/** All features of the exchange. A new one needs a line here. */
export const features: readonly SandboxFeature[] = [
  start,
  session,
  auth,
  verification,
  passkeys,
  security,
  scan,
  texts,
  markets,
  marketTabs,
  home,
  quickEntries,
  notices,
  search,
  kline,
  favourites,
  // Must come before `futures`: at midnight, it records the profit of positions before they change.
  assets,
  accounts,
  earn,
  records,
  networks,
  deposits,
  membership,
  messages,
  support,
  webPages,
  profile,
  identity,
  withdrawals,
  addressBook,
  redPackets,
  bonuses,
  rewards,
  invitations,
  transfers,
  spot,
  futures,
  futuresRecords,
  copying,
  buying,
  cards,
  assistant,
  assistantTrading,
];
