import { type MainTab, mainTabs } from '@/navigation';
import { useText } from '@/texts';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { MainTabBar, MainTabButton, type TabSelection, tabIcons } from './MainTabBar';

/**
 * Tabs beside the page, for phones in landscape: a vertical bar or, if the screen is too low for
 * it, one button with a menu.
 */
export function MainTabDock({ tab, onSelect }: TabSelection) {
  const t = useText();
  const entries = (Object.keys(mainTabs) as MainTab[]).map((name) => ({
    label: t(`launch_${name}`),
    icon: tabIcons[name],
    selected: name === tab,
    onSelect: () => onSelect(name),
  }));
  return (
    <div className="main-tab-dock">
      <MainTabBar tab={tab} onSelect={onSelect} isRail />
      <nav className="main-tab-glass main-tab-menu">
        <PopupMenu trigger={<MainTabButton tab={tab} aria-current="page" />} entries={entries} />
      </nav>
    </div>
  );
}
