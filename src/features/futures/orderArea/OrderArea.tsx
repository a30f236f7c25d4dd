import { type Contract, isFormAtStart } from '@/data/futures/account';
import { useOpenFuturesOrders } from '@/data/futures/orders';
import { useIsOpenForTrading } from '@/data/markets';
import { useChoice } from '@/platform/storage';
import { ReleaseNotice } from '@/views/markets';
import { OrderBookColumn, ownPricesOf, useDepthStep } from '@/views/trade';
import { fillOrderPrice } from '../form/formStore';
import { OrderForm } from '../form/OrderForm';
import { chooseBookSides, useBookSides } from './bookSides';
import { FundingRate } from './FundingRate';
import { Prices } from './Prices';

/** Order book and order form side by side. A contract that isn't traded yet has neither. */
export function OrderArea({ contract }: { readonly contract: Contract }) {
  const { symbol } = contract;
  const listed = { market: 'future', symbol } as const;
  const formFirst = useChoice(isFormAtStart);
  const sides = useBookSides();
  const depthStep = useDepthStep(listed);
  const ownPrices = ownPricesOf(useOpenFuturesOrders(), symbol, depthStep.step);
  const isOpen = useIsOpenForTrading('future', symbol);
  if (!isOpen) return <ReleaseNotice large {...listed} />;
  return (
    <div
      className={`flex gap-3 px-4 py-2 ${formFirst ? 'rtl:flex-row-reverse' : 'flex-row-reverse rtl:flex-row'}`}
    >
      <div className="min-w-0 flex-60">
        <OrderForm key={symbol} contract={contract} />
      </div>
      {/* The form decides how high the book is. */}
      <div className="relative min-w-0 flex-40">
        <div className="absolute inset-0">
          <OrderBookColumn
            {...listed}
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
