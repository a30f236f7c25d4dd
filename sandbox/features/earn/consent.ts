import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { forSignedIn, type Route } from '../../http/route';
import { accountState, exchangeState } from '../state';

/** Whether earn products are offered at all. */
export const offerOf = exchangeState('earn offer', () => ({ isOpen: true }));

/** Whether the user has agreed to their risks. That opens the user's earn account. */
export const consentOf = accountState('earn consent', () => ({ isGiven: false }));

export const mayEarn = (exchange: Exchange, account: Account) =>
  offerOf(exchange).isOpen && consentOf(exchange, account).isGiven;

export const consentRoutes: readonly Route[] = [
  forSignedIn(
    'GET',
    '/api/earn/consent/channel/enabled',
    ({ exchange }) => offerOf(exchange).isOpen,
  ),
  forSignedIn(
    'GET',
    '/api/earn/consent/check',
    ({ exchange, account }) => consentOf(exchange, account).isGiven,
  ),
  forSignedIn('POST', '/api/earn/consent/confirm', ({ exchange, account }) => {
    if (!offerOf(exchange).isOpen) throw refusals.earnNotOpened();
    consentOf(exchange, account).isGiven = true;
    return null;
  }),
];
