import type { CSSProperties } from 'react';
import { type MainTab, mainTabs } from '@/navigation';
import { MainTabButton } from './MainTabButton';
import './tabs.css';

export interface TabChoice {
  /** The tab that is shown. */
  readonly tab: MainTab;
  readonly onChoose: (tab: MainTab) => void;
}

interface MainTabBarProps extends TabChoice {
  /** It stands upright at the screen's edge. */
  readonly isRail?: boolean;
}

/** The five tabs on a bar of glass: the page shows through. */
export function MainTabBar({ tab, onChoose, isRail = false }: MainTabBarProps) {
  const place = { '--position': mainTabs[tab] } as CSSProperties;
  return (
    <nav className={`main-tab-glass ${isRail ? 'main-tab-rail' : 'main-tab-bar'}`}>
      <span aria-hidden className="main-tab-highlight" style={place} />
      {(Object.keys(mainTabs) as MainTab[]).map((name) => (
        <MainTabButton
          key={name}
          tab={name}
          aria-current={name === tab ? 'page' : undefined}
          onClick={() => onChoose(name)}
        />
      ))}
    </nav>
  );
}
