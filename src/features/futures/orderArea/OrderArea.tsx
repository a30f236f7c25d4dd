import { type Contract, isFormOnLeft } from '@/data/futures/account';
import { useOpenFuturesOrders } from '@/data/futures/orders';
import { useIsOpenForTrading } from '@/data/markets';
import { useStoredSetting } from '@/platform/storage';
import { TradingStartCountdown } from '@/views/markets';
import { OrderBookColumn, ownPricesOf, useDepthStep } from '@/views/trade';
import { fillOrderPrice } from '../form/formStore';
import { OrderForm } from '../form/OrderForm';
import { chooseBookSides, useBookSides } from './bookSides';
import { FundingRate } from './FundingRate';
import { Prices } from './Prices';

/**
 * Order book and order form side by side. For contracts that aren't open for trading yet, a notice.
 */
export function OrderArea({ contract }: { readonly contract: Contract }) {
  const { symbol } = contract;
  const symbolRef = { market: 'future', symbol } as const;
  const formFirst = useStoredSetting(isFormOnLeft);
  const sides = useBookSides();
  const depthStep = useDepthStep(symbolRef);
  const ownPrices = ownPricesOf(useOpenFuturesOrders(), symbol, depthStep.step);
  const isOpen = useIsOpenForTrading('future', symbol);
  if (!isOpen) return <TradingStartCountdown large {...symbolRef} />;
  return (
    <div
      className={`flex gap-3 px-4 py-2 ${formFirst ? 'rtl:flex-row-reverse' : 'flex-row-reverse rtl:flex-row'}`}
    >
      <div className="min-w-0 flex-60">
        <OrderForm key={symbol} contract={contract} />
      </div>
      {/* The order form determines the height of the order book. */}
      <div className="relative min-w-0 flex-40">
        <div className="absolute inset-0">
          <OrderBookColumn
            {...symbolRef}
            depthStep={depthStep}
            ownPrices={ownPrices}
            sides={sides}
            commonScale
            onSidesChange={chooseBookSides}
            onPick={fillOrderPrice}
            above={<FundingRate contract={contract} />}
          >
            <Prices key={symbol} contract={contract} />
          </OrderBookColumn>
        </div>
      </div>
    </div>
  );
}
