import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { type Contract, useTradedContract } from '@/data/futuresAccount';
import { type FuturesFill, futuresFills } from '@/data/futuresRecords';
import { usePagedList } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { contractFigures } from '@/views/futures';
import { RecordList } from '@/views/records';
import { ContractFilter } from './ContractFilter';
import { chooseDays } from './chooseDays';
import { FilteredRecords } from './FilteredRecords';
import { RecordCard } from './RecordCard';

/** What has been traded of one contract: the one of the trade page until another is chosen. */
export function Fills() {
  const t = useText();
  const traded = useTradedContract();
  const [chosen, setChosen] = useState<Contract | null>(null);
  const [range, setRange] = useState<DateRange | null>(null);
  const contract = chosen ?? traded;
  const changeRange = async () => {
    const next = await chooseDays(range ?? lastMonths(1, serverDate()));
    if (next) setRange(next);
  };
  if (!contract) return <EmptyState className="py-20" />;
  return (
    <FilteredRecords list={<FillList contract={contract} range={range} />}>
      <ContractFilter required contract={contract} onChange={setChosen} />
      <IconButton
        icon={Funnel}
        size="small"
        label={t('trade_select')}
        onClick={changeRange}
        className={`ms-auto ${range ? 'text-accent' : 'text-secondary'}`}
      />
    </FilteredRecords>
  );
}

interface FillListProps {
  readonly contract: Contract;
  readonly range: DateRange | null;
}

const FillList = ({ contract, range }: FillListProps) => (
  <RecordList
    {...usePagedList(futuresFills(contract.record.id, range))}
    renderItem={(fill) => <FillCard fill={fill} contract={contract} />}
  />
);

interface FillCardProps {
  readonly fill: FuturesFill;
  readonly contract: Contract;
}

const placesOf = (multiplier: string) => multiplier.split('.')[1]?.length ?? 0;

function FillCard({ fill, contract }: FillCardProps) {
  const t = useText();
  const { base, quote, symbol } = contract;
  const { price, money } = contractFigures(contract);
  const multiplier = fill.multiplier ?? contract.multiplier;
  const quantity = tryParseDecimal(fill.volume)?.times(multiplier);
  return (
    <RecordCard
      symbol={fill.contractOtherName || symbol}
      opens={fill.open === 'OPEN'}
      buys={fill.side === 'BUY'}
      state={fill.role ?? '--'}
      time={fill.ctime}
    >
      <FigureGrid
        figures={[
          {
            label: `${t('trade_avgFillPrice')} (${quote})`,
            value: price(tryParseDecimal(fill.price)),
          },
          {
            label: `${t('trade_filledQuantity')} (${base})`,
            value: quantity && formatDecimal(quantity, placesOf(String(multiplier))),
          },
          { label: `${t('trade_fee')} (${quote})`, value: money(tryParseDecimal(fill.fee)) },
        ]}
      />
    </RecordCard>
  );
}
