import type { FeatureRoutes } from '@/navigation';
import { MainPage } from './tabs/MainPage';
import { loadTab } from './tabs/tabScreens';

export const routes: FeatureRoutes = {
  // The first page of nearly every start comes with the app itself; its first tab is on the way.
  async '/main/:pageIndex/:timestamp'() {
    await loadTab('home');
    return MainPage;
  },
};
