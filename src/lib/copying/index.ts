export * from './copyProfit';
export * from './defaultCopyRates';
export * from './limits';
export * from './pairs';
export * from './portions';
export * from './profitShare';
export * from './targets';
export * from './tradeStatistics';
