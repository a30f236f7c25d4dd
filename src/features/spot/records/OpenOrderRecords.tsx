import { useState } from 'react';
import { usePagedList } from '@/data/paging';
import { defaultOpenOrderFilter, openSpotOrdersQuery } from '@/data/spot';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { RecordList } from '@/views/records';
import { OpenOrderCard } from '../orders/OpenOrderCard';
import { useCancelOrders } from '../orders/useCancelOrders';
import { SIDES, TYPES } from './filterChoices';

/** Lists the open orders of all pairs, with filters for type and side. */
export function OpenOrderRecords() {
  const t = useText();
  const [filter, setFilter] = useState(defaultOpenOrderFilter);
  const list = usePagedList(openSpotOrdersQuery(filter));
  const { cancelOrder, cancelAllOrders } = useCancelOrders();
  return (
    <div className="flex h-full flex-col">
      <div className="flex h-11 shrink-0 items-center gap-4 px-4">
        <DropdownSelector
          title={t('trade_orderType')}
          prefix={t('trade_orderHistoryFilterType')}
          options={TYPES.map(({ text }) => t(text))}
          selected={TYPES.findIndex(({ value }) => value === filter.type)}
          onSelect={(index) => setFilter({ ...filter, type: TYPES[index]?.value ?? 'all' })}
        />
        <DropdownSelector
          title={t('trade_side')}
          prefix={t('trade_orderHistoryFilterSide')}
          options={SIDES.map(({ text }) => t(text))}
          selected={SIDES.findIndex(({ value }) => value === filter.side)}
          onSelect={(index) => setFilter({ ...filter, side: SIDES[index]?.value ?? 'all' })}
        />
        <Button
          kind="tonal"
          size="extraSmall"
          fit="loose"
          label={t('trade_spotCancelAll')}
          aria-label={t('trade_cancelAll')}
          onClick={() =>
            cancelAllOrders({ isFiltered: filter.type !== 'all' || filter.side !== 'all' })
          }
          className="ms-auto"
        />
      </div>
      <RecordList
        {...list}
        ignoresTapsOnMovedRows
        renderItem={(order) => <OpenOrderCard order={order} onCancel={() => cancelOrder(order)} />}
      />
    </div>
  );
}
