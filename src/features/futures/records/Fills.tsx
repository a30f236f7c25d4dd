import { useState } from 'react';
import { type Contract, useTradedContract } from '@/data/futures/account';
import { type FuturesFill, futuresFillsQuery } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { contractFormatters, RecordCard, sideOfOrder } from '@/views/futures';
import { RecordList } from '@/views/records';
import { ContractFilter } from './ContractFilter';
import { DaysFilter } from './DaysFilter';
import { FilteredRecords } from './FilteredRecords';

/** Fills of one contract, by default of the one on the trade page. */
export function Fills() {
  const traded = useTradedContract();
  const [selectedContract, setSelectedContract] = useState<Contract | null>(null);
  const [range, setRange] = useState<DateRange | null>(null);
  const contract = selectedContract ?? traded;
  if (!contract) return <EmptyState className="py-20" />;
  return (
    <FilteredRecords list={<FillList contract={contract} range={range} />}>
      <ContractFilter required contract={contract} onChange={setSelectedContract} />
      <DaysFilter range={range} onChange={setRange} />
    </FilteredRecords>
  );
}

interface FillListProps {
  readonly contract: Contract;
  readonly range: DateRange | null;
}

const FillList = ({ contract, range }: FillListProps) => (
  <RecordList
    {...useLivePagedList(futuresFillsQuery(contract.record.id, range))}
    renderItem={(fill) => <FillCard fill={fill} contract={contract} />}
  />
);

interface FillCardProps {
  readonly fill: FuturesFill;
  readonly contract: Contract;
}

function FillCard({ fill, contract }: FillCardProps) {
  const t = useText();
  const { base, quote, symbol } = contract;
  const { price, money } = contractFormatters(contract);
  const multiplier = toDecimalOrZero(fill.multiplier ?? contract.multiplier);
  const quantity = tryParseDecimal(fill.volume)?.times(multiplier);
  return (
    <RecordCard
      symbol={fill.contractOtherName || symbol}
      {...sideOfOrder(fill)}
      state={
        <>
          {t('trade_role')} <bdi>{fill.role ?? '--'}</bdi>
        </>
      }
      time={fill.ctime}
    >
      <LabelledValueGrid
        figures={[
          {
            label: `${t('trade_avgFillPrice')} (${quote})`,
            value: price(tryParseDecimal(fill.price)),
          },
          {
            label: `${t('trade_filledQuantity')} (${base})`,
            value: quantity && formatDecimal(quantity, multiplier.decimalPlaces()),
          },
          { label: `${t('trade_fee')} (${quote})`, value: money(tryParseDecimal(fill.fee)) },
        ]}
      />
    </RecordCard>
  );
}
