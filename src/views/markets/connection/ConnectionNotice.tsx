import { WifiOff, Wrench } from 'lucide-react';
import { useStore } from 'zustand';
import { type MarketType, silenceOf } from '@/data/markets';
import { useExchangeState } from '@/net/domains';
import { useIsOnline } from '@/net/networkMonitor';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

/** Whether prices are old, although the exchange itself may be reached. */
function useStandStill(market: MarketType | undefined): boolean {
  const spot = useStore(silenceOf('spot'));
  const future = useStore(silenceOf('future'));
  return market ? { spot, future }[market] : spot || future;
}

/** Null while all is live. */
function useTrouble(market: MarketType | undefined) {
  const isOnline = useIsOnline();
  const exchange = useExchangeState();
  const standStill = useStandStill(market);
  if (!isOnline || exchange === 'unreachable') return 'market_offline';
  if (exchange === 'closed') return 'market_maintenance';
  return standStill ? 'market_standStill' : null;
}

interface ConnectionNoticeProps {
  /** Whose prices are on screen; of both, unless given. */
  readonly market?: MarketType | undefined;
  readonly className: string;
}

/**
 * Says that the prices on screen are old, and why. It floats at the bottom of what it stands in, and
 * goes by itself when the exchange is back. A short look that fails is no news yet.
 */
export function ConnectionNotice({ market, className }: ConnectionNoticeProps) {
  const t = useText();
  const trouble = useTrouble(market);
  if (!trouble) return null;
  const icon = trouble === 'market_maintenance' ? Wrench : WifiOff;
  return (
    <p
      role="status"
      className={`pointer-events-none absolute left-1/2 flex w-max max-w-[calc(100%-32px)] -translate-x-1/2 animate-[fade-in_200ms_1s_ease-out_both] items-center gap-1.5 rounded-[18px] border border-line-strong bg-surface px-3 py-2 text-12 shadow-[0_4px_16px_rgb(0_0_0/15%)] ${className}`}
    >
      <Icon icon={icon} size={16} className="text-warning" />
      {t(trouble)}
    </p>
  );
}
