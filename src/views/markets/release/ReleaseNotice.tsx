import { type Listed, useSymbol } from '@/data/markets';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';

interface ReleaseNoticeProps extends Listed {
  /** In the middle of a page, where an order form is on one side unless it is. */
  readonly large?: boolean;
}

/**
 * Stands where a symbol can't be traded yet, and counts down to the moment when it can. The page
 * around it asks `useIsOpenForTrading`.
 */
export function ReleaseNotice({ market, symbol, large = false }: ReleaseNoticeProps) {
  const t = useText();
  const openTime = useSymbol(market, symbol)?.openTime;
  return (
    <div
      className={`flex h-full flex-col justify-center gap-3 ${large ? 'items-center py-12' : 'items-start'}`}
    >
      <SymbolIcon market={market} symbol={symbol} size={36} />
      <SymbolName badges market={market} symbol={symbol} className="text-16" />
      <span className={large ? '' : 'text-12 text-secondary'}>{t('trade_releaseTime')}</span>
      <Countdown until={openTime} now={serverNowMs} boxed={large} />
    </div>
  );
}
