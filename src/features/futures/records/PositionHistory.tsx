import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import { positionHistoryQuery } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { ClosedPositionCard } from '@/views/futures';
import { RecordList } from '@/views/records';
import { ContractFilter } from './ContractFilter';
import { FilteredRecords } from './FilteredRecords';

const SIDES = [
  { side: undefined, text: 'trade_all' },
  { side: 'BUY', text: 'trade_buyOpenLong' },
  { side: 'SELL', text: 'trade_sellOpenShort' },
] as const;

export function PositionHistory() {
  const t = useText();
  const [contract, setContract] = useState<Contract | null>(null);
  const [side, setSide] = useState<(typeof SIDES)[number]['side']>();
  const list = useLivePagedList(positionHistoryQuery({ contractId: contract?.record.id, side }));
  return (
    <FilteredRecords
      list={
        <RecordList
          {...list}
          renderItem={(position) => <ClosedPositionCard position={position} />}
        />
      }
    >
      <ContractFilter contract={contract} onChange={setContract} />
      <DropdownSelector
        title={t('trade_selectPositionType')}
        prefix={t('trade_orderHistoryFilterType')}
        options={SIDES.map(({ text }) => t(text))}
        selected={SIDES.findIndex((option) => option.side === side)}
        onSelect={(index) => setSide(SIDES[index]?.side)}
      />
    </FilteredRecords>
  );
}
