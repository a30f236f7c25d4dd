import { askOnce } from '@/lib/askOnce';
import type { FeatureRoutes } from '@/navigation';
import { provideWebChart } from './edition/chartEdition';

const offerWebChart = askOnce(async () =>
  provideWebChart(async () => (await import('./webChart/WebChart')).WebChart),
);

export const routes: FeatureRoutes = {
  '/coinKline/:symbolType': async () => {
    await offerWebChart();
    return (await import('./screens/KlineScreen')).KlineScreen;
  },
  '/landscapeKlineScreen': async () => (await import('./screens/LandscapeScreen')).LandscapeScreen,
};
