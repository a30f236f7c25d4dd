import { Info } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { explainOrderTypes } from '@/views/trade';
import { OrderForm } from './OrderForm';
import { useSpotOrderForm } from './useSpotOrderForm';

/** A form for buying and one for selling, side by side. */
export function BuyAndSellForms() {
  const t = useText();
  const buy = useSpotOrderForm('buy');
  const sell = useSpotOrderForm('sell');
  // Tab above both forms. While it is on limit orders, each form can still switch to a market
  // order.
  const [type, setType] = useState<'limit' | 'market'>(buy.isLimit ? 'limit' : 'market');
  const choose = (next: typeof type) => {
    if (next === type) return;
    for (const form of [buy, sell]) form.setIsLimit(next === 'limit');
    setType(next);
  };
  return (
    <section className="space-y-3">
      <TabRow
        tabs={[
          { value: 'limit', label: t('trade_limitOrder') },
          { value: 'market', label: t('trade_marketOrder') },
        ]}
        value={type}
        onChange={choose}
        size="small"
        // Without the default padding, as the page already has one.
        className=""
        trailing={
          <IconButton
            icon={Info}
            size="small"
            label={t('trade_orderInfo')}
            onClick={() => explainOrderTypes(type)}
            className="-me-1 text-tertiary"
          />
        }
      />
      <div className="flex gap-3 *:min-w-0 *:flex-1">
        <OrderForm form={buy} switchesType={type === 'limit'} />
        <OrderForm form={sell} switchesType={type === 'limit'} />
      </div>
    </section>
  );
}
