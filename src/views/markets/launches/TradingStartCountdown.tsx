import { type SymbolRef, useSymbol } from '@/data/markets';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';

interface TradingStartCountdownProps extends SymbolRef {
  /** Centres and enlarges the notice, for pages without an order form next to it. */
  readonly large?: boolean;
}

/**
 * Countdown to the time when trading of a symbol starts, shown in place of its order book or chart.
 * Callers check `useIsOpenForTrading` first.
 */
export function TradingStartCountdown({
  market,
  symbol,
  large = false,
}: TradingStartCountdownProps) {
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
