import { type Listed, useOrderBook, useSymbol } from '@/data/markets';
import { fillOrderPrice } from '@/data/spotOrders';
import { useText } from '@/texts';
import { TapTooltip } from '@/ui-kit/TapTooltip/TapTooltip';
import { BookSide, BuyShareBar, type DepthStep, DepthStepButton } from '@/views/trade';
import { LastPrice } from './LastPrice';

const ROWS = 5;

interface WideBookProps extends Listed {
  readonly depthStep: DepthStep;
  readonly ownPrices: ReadonlySet<string>;
}

/** The best bids and asks side by side, above a form for each side. */
export function WideBook({ market, symbol, depthStep, ownPrices }: WideBookProps) {
  const t = useText();
  const { step } = depthStep;
  const known = useSymbol(market, symbol);
  const book = useOrderBook(market, symbol, step);
  if (!known) return null;
  const look = { known, step, ownPrices, rows: ROWS };
  const fillBoth = (price: string) => {
    fillOrderPrice('buy', price);
    fillOrderPrice('sell', price);
  };
  const quantity = `${t('trade_quantity')} (${known.base})`;
  const price = `${t('trade_price')} (${known.quote})`;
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
      <div
        dir="ltr"
        className="flex gap-2 text-10 text-tertiary *:flex-1 *:truncate *:even:text-end"
      >
        <span>{quantity}</span>
        <span>{price}</span>
        <span>{price}</span>
        <span>{quantity}</span>
      </div>
      <div dir="ltr" className="flex text-12">
        <BookSide
          {...look}
          levels={book?.bids ?? []}
          side="bid"
          onPick={(picked) => fillOrderPrice('buy', picked)}
        />
        <BookSide
          {...look}
          levels={book?.asks ?? []}
          side="ask"
          priceFirst
          onPick={(picked) => fillOrderPrice('sell', picked)}
        />
      </div>
      <div className="flex flex-col">
        <TapTooltip side="top" message={t('trade_orderBookRatioBarTip')}>
          <BuyShareBar large book={book} />
        </TapTooltip>
      </div>
    </section>
  );
}
