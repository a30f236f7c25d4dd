import { TabBar } from './TabBar';

/**
 * Tab bar that stays at the top while the list below it scrolls. For pages with other content above
 * the tabs.
 */
export const StickyTabBar = () => (
  <div className="sticky top-0 z-10 border-b bg-page">
    <TabBar size="small" />
  </div>
);
