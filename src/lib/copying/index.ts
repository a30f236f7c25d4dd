export * from './figures';
export * from './leaderFigures';
export * from './limits';
export * from './pairs';
export * from './portions';
export * from './profitShare';
export * from './risk';
export * from './targets';
