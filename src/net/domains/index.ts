export { type ExchangeState, exchangeState, useExchangeState } from './exchangeState';
export { startDomainFailover } from './startDomainFailover';
