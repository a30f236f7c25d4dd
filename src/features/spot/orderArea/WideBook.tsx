import { type SymbolRef, useOrderBook } from '@/data/markets';
import { useText } from '@/texts';
import { TapTooltip } from '@/ui-kit/TapTooltip/TapTooltip';
import {
  BuyShareBar,
  type DepthStep,
  DepthStepButton,
  OrderBookTable,
  type OwnPrices,
} from '@/views/trade';
import { fillOrderPrice } from '../form/spotOrderForms';
import { LastPrice } from './LastPrice';

const ROWS = 5;

interface WideBookProps extends SymbolRef {
  readonly depthStep: DepthStep;
  readonly ownPrices: OwnPrices;
}

/** Order book with the best bids and asks side by side, for the layout with two forms. */
export function WideBook({ market, symbol, depthStep, ownPrices }: WideBookProps) {
  const t = useText();
  const { step } = depthStep;
  const fillBoth = (price: string) => {
    fillOrderPrice('buy', price);
    fillOrderPrice('sell', price);
  };
  return (
    <section className="space-y-2">
      <div className="flex items-center gap-4">
        <div className="min-w-0 flex-1">
          <LastPrice symbol={symbol} onPick={fillBoth} />
        </div>
        <div className="flex w-24">
          <DepthStepButton {...depthStep} />
        </div>
      </div>
      <div>
        <OrderBookTable
          market={market}
          symbol={symbol}
          step={step}
          rows={ROWS}
          ownPrices={ownPrices}
          onPick={(price, side) => fillOrderPrice(side === 'bid' ? 'buy' : 'sell', price)}
        />
      </div>
      <div className="flex flex-col">
        <TapTooltip side="top" message={t('trade_orderBookRatioBarTip')}>
          <BuyShareBar large book={useOrderBook(market, symbol, step)} />
        </TapTooltip>
      </div>
    </section>
  );
}
