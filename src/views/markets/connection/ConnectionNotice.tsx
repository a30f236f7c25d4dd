import { WifiOff, Wrench } from 'lucide-react';
import type { MarketType } from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { useConnectionProblem } from './useConnectionProblem';

interface ConnectionNoticeProps {
  /** Market whose prices are displayed. Default: both. */
  readonly market?: MarketType | undefined;
  readonly className: string;
}

/**
 * Shows that the displayed prices are stale, and why, until they are live again. Floats at the
 * bottom of its positioned parent. Fades in after a second, so that short interruptions don't show
 * it.
 */
export function ConnectionNotice({ market, className }: ConnectionNoticeProps) {
  const t = useText();
  const problem = useConnectionProblem(market);
  if (!problem) return null;
  const icon = problem === 'market_maintenance' ? Wrench : WifiOff;
  return (
    <p
      role="status"
      className={`pointer-events-none absolute left-1/2 flex w-max max-w-[calc(100%-32px)] -translate-x-1/2 animate-[fade-in_200ms_1s_ease-out_both] items-center gap-1.5 rounded-[18px] border border-line-strong bg-surface px-3 py-2 text-12 shadow-[0_4px_16px_rgb(0_0_0/15%)] ${className}`}
    >
      <Icon icon={icon} size={16} className="text-warning" />
      {t(problem)}
    </p>
  );
}
