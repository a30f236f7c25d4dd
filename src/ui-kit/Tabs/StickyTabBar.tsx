import { TabBar } from './TabBar';

/** For lists below the head of a page: the tabs stay on top while their list scrolls. */
export const StickyTabBar = () => (
  <div className="sticky top-0 z-10 border-b bg-page">
    <TabBar size="small" />
  </div>
);
