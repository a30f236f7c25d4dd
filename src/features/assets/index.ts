import type { RecordPages } from '@/views/records';

export { routes } from './routes';
export { selectAssetsTab } from './tabs/chosenTab';

export const assetsTab = async () => (await import('./screens/AssetsTab')).AssetsTab;

export const recordPages: RecordPages = {
  spotTransactions: async () => (await import('./records/SpotFunds')).SpotFunds,
  earnTransactions: async () => (await import('./records/EarnFunds')).EarnFunds,
  futuresTransactions: async () => (await import('./records/FuturesFunds')).FuturesFunds,
};
