export { type ExchangeState, exchangeState, useExchangeState } from './exchangeState';
export { restoreDomain } from './restoreDomain';
export { startDomainFailover } from './startDomainFailover';
