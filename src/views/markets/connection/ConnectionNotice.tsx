import { WifiOff, Wrench } from 'lucide-react';
import type { MarketType } from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { useTrouble } from './useTrouble';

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
