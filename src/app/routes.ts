import type { FeatureRoutes } from '@/navigation';
import { MainPage } from './tabs/MainPage';
import { loadTab } from './tabs/tabScreens';

export const routes: FeatureRoutes = {
  // Included in the app's first script, as nearly every start opens this page. The browser is
  // already loading its first tab.
  async '/main/:pageIndex/:timestamp'() {
    await loadTab('home');
    return MainPage;
  },
};
