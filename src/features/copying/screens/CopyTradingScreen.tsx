/*
 * Shows copy trading as a full page, with a title bar above and two tabs in the footer. The
 * selected tab isn't state of this component: a press calls `showCopyTradingTab`, and
 * `useCopyTradingTab` returns the value that sets the title and the highlighted tab. `CopyTrading`
 * gets no props, so the tab doesn't reach it through this component.
 */
import { UserRound, UsersRound } from 'lucide-react';
import { useEffect } from 'react';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { CopyTrading } from '../CopyTrading';
import { showCopyTradingTab, useCopyTradingTab } from '../copyTradingTab';

/**
 * `as const` keeps each `part` as the literal 'home' or 'mine' instead of a plain string.
 */
const TABS = [
  { part: 'home', label: 'trade_copyFollow', icon: UsersRound },
  { part: 'mine', label: 'trade_mine', icon: UserRound },
] as const;

/** Copy trading as a separate page. `CopyTradingSection` shows it inside the futures page. */
export function CopyTradingScreen() {
  const t = useText();
  // `closed` is a promise. The effect below waits for it instead of returning a cleanup function,
  // so the tab is reset when the page has closed, not whenever the component unmounts.
  const { closed } = usePage();
  const selectedTab = useCopyTradingTab();
  // The next visit starts with the list of lead traders.
  useEffect(() => void closed.then(() => showCopyTradingTab('home')), [closed]);
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={t(selectedTab === 'home' ? 'trade_futuresCopy' : 'trade_mine')} />}
      footer={
        <nav className="-mb-2 flex border-t pt-1 supports-[animation-timeline:scroll()]:border-t-0">
          {TABS.map(({ part, label, icon }) => (
            <PressableSurface
              key={part}
              aria-current={part === selectedTab ? 'page' : undefined}
              onClick={() => showCopyTradingTab(part)}
              className={`flex min-h-12 flex-1 flex-col items-center justify-center gap-0.5 rounded-lg text-11 ${part === selectedTab ? 'text-primary' : 'text-tertiary'}`}
            >
              <Icon icon={icon} size={20} />
              {t(label)}
            </PressableSurface>
          ))}
        </nav>
      }
    >
      <CopyTrading />
    </PageFrame>
  );
}
