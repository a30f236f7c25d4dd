export { type ExchangeState, exchangeState, useExchangeState } from './exchangeState';
export { restoreDomain, watchDomains } from './watchDomains';
