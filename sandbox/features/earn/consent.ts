import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { forSignedIn, type Route } from '../../http/route';
import { defineAccountState, defineExchangeState } from '../state';

/** Whether earn products are offered at all. */
export const earnAvailabilityOf = defineExchangeState('earn offer', () => ({ isOpen: true }));

/** Whether the user has agreed to the risks. This opens their earn account. */
export const consentOf = defineAccountState('earn consent', () => ({ isGiven: false }));

export const mayEarn = (exchange: Exchange, account: Account) =>
  earnAvailabilityOf(exchange).isOpen && consentOf(exchange, account).isGiven;

export const consentRoutes: readonly Route[] = [
  forSignedIn(
    'GET',
    '/api/earn/consent/channel/enabled',
    ({ exchange }) => earnAvailabilityOf(exchange).isOpen,
  ),
  forSignedIn(
    'GET',
    '/api/earn/consent/check',
    ({ exchange, account }) => consentOf(exchange, account).isGiven,
  ),
  forSignedIn('POST', '/api/earn/consent/confirm', ({ exchange, account }) => {
    if (!earnAvailabilityOf(exchange).isOpen) throw refusals.earnNotOpened();
    consentOf(exchange, account).isGiven = true;
    return null;
  }),
];
