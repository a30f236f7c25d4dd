import { useState } from 'react';
import { useIsOpenForTrading } from '@/data/markets';
import { useOpenSpotOrders, useSpotSymbol } from '@/data/spot';
import { useStoredSetting } from '@/platform/storage';
import { TradingStartCountdown } from '@/views/markets';
import { type BookSides, OrderBookColumn, ownPricesOf, useDepthStep } from '@/views/trade';
import { BuyAndSellForms } from '../form/BuyAndSellForms';
import { OrderForm } from '../form/OrderForm';
import { fillOrderPrice } from '../form/spotOrderForms';
import { useSpotOrderForm } from '../form/useSpotOrderForm';
import { LastPrice } from './LastPrice';
import { orderLayout } from './orderLayout';
import { WideBook } from './WideBook';

/** Order book and order form, in the layout that the user has chosen. */
export function OrderArea() {
  const symbol = useSpotSymbol();
  const layout = useStoredSetting(orderLayout);
  const [sides, setSides] = useState<BookSides>('both');
  const isOpen = useIsOpenForTrading('spot', symbol);
  const symbolRef = { market: 'spot', symbol } as const;
  const depthStep = useDepthStep(symbolRef);
  const ownPrices = ownPricesOf(useOpenSpotOrders(), symbol, depthStep.step);
  const book = { ...symbolRef, depthStep, ownPrices };
  const fillPrice = (price: string) => fillOrderPrice('bothSides', price);

  if (layout === 'horizontal') {
    if (!isOpen) return <TradingStartCountdown large {...symbolRef} />;
    return (
      <div className="space-y-4 px-4 py-2">
        <WideBook {...book} />
        <BuyAndSellForms />
      </div>
    );
  }
  return (
    <div
      className={`flex gap-3 px-4 py-2 ${layout === 'left' ? 'rtl:flex-row-reverse' : 'flex-row-reverse rtl:flex-row'}`}
    >
      <div className="min-w-0 flex-56">
        <FormForBothSides />
      </div>
      {/* The order book gets the height of the form. */}
      <div className="relative min-w-0 flex-44">
        <div className="absolute inset-0">
          {isOpen ? (
            <OrderBookColumn {...book} sides={sides} onSidesChange={setSides} onPick={fillPrice}>
              <LastPrice symbol={symbol} onPick={fillPrice} />
            </OrderBookColumn>
          ) : (
            <TradingStartCountdown {...symbolRef} />
          )}
        </div>
      </div>
    </div>
  );
}

const FormForBothSides = () => <OrderForm form={useSpotOrderForm('bothSides')} />;
