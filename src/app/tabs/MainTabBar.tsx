import {
  ChartCandlestick,
  ChartNoAxesColumn,
  House,
  type LucideIcon,
  TrendingUp,
  Wallet,
} from 'lucide-react';
import type { ComponentProps, CSSProperties } from 'react';
import { type MainTab, mainTabs } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import './tabs.css';

export const tabIcons: Readonly<Record<MainTab, LucideIcon>> = {
  home: House,
  market: ChartNoAxesColumn,
  futures: ChartCandlestick,
  spot: TrendingUp,
  asset: Wallet,
};

interface MainTabButtonProps extends ComponentProps<'button'> {
  readonly tab: MainTab;
}

export function MainTabButton({ tab, ...button }: MainTabButtonProps) {
  const t = useText();
  return (
    <PressableSurface {...button} className="main-tab">
      <Icon icon={tabIcons[tab]} size={24} />
      <ShrinkText min={9}>{t(`launch_${tab}`)}</ShrinkText>
    </PressableSurface>
  );
}

export interface TabSelection {
  readonly tab: MainTab;
  readonly onSelect: (tab: MainTab) => void;
}

interface MainTabBarProps extends TabSelection {
  /** Whether the bar is vertical, at the edge of the screen. */
  readonly isRail?: boolean;
}

export function MainTabBar({ tab, onSelect, isRail = false }: MainTabBarProps) {
  const place = { '--position': mainTabs[tab] } as CSSProperties;
  return (
    <nav className={`main-tab-glass ${isRail ? 'main-tab-rail' : 'main-tab-bar'}`}>
      <span aria-hidden className="main-tab-highlight" style={place} />
      {(Object.keys(mainTabs) as MainTab[]).map((name) => (
        <MainTabButton
          key={name}
          tab={name}
          aria-current={name === tab ? 'page' : undefined}
          data-leave-button
          onClick={() => onSelect(name)}
        />
      ))}
    </nav>
  );
}
