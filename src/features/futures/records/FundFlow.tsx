import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { FUTURES_QUOTES, useTradedContract } from '@/data/futures/account';
import {
  type FuturesFund,
  type FuturesFundRequest,
  fundSceneName,
  fundScenes,
  futuresFundFlow,
} from '@/data/futures/records';
import { usePagedList } from '@/data/paging';
import { formatDate } from '@/lib/dates';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { RecordList } from '@/views/records';
import { DaysFilter } from './DaysFilter';
import { FilteredRecords } from './FilteredRecords';

/** Those that contracts are settled in; empty for all. */
const COINS: readonly string[] = ['', ...FUTURES_QUOTES];

/** All that has moved the futures account: first of the coin that is traded in. */
export function FundFlow() {
  const t = useText();
  const quote = useTradedContract()?.quote ?? '';
  const scenes = useQuery(fundScenes).data ?? [];
  const [chosen, setChosen] = useState<Partial<FuturesFundRequest>>({});
  const change = (part: Partial<FuturesFundRequest>) => setChosen({ ...chosen, ...part });
  const request = { code: null, coin: quote, range: null, ...chosen };
  const { code, coin, range } = request;
  return (
    <FilteredRecords list={<FundList request={request} />}>
      <DropdownSelector
        title={t('trade_selectCurrency')}
        prefix={t('trade_filterAssets')}
        options={COINS.map((one) => one || t('trade_all'))}
        selected={COINS.indexOf(coin)}
        onSelect={(index) => change({ coin: COINS[index] ?? '' })}
      />
      {scenes.length > 0 && (
        <DropdownSelector
          title={t('trade_selectType')}
          prefix={t('trade_orderHistoryFilterType')}
          options={[t('trade_all'), ...scenes.map((one) => fundSceneName(one.code, one.name, t))]}
          selected={scenes.findIndex((one) => one.code === code) + 1}
          onSelect={(index) => change({ code: scenes[index - 1]?.code ?? null })}
        />
      )}
      <DaysFilter range={range} onChange={(days) => change({ range: days })} />
    </FilteredRecords>
  );
}

const FundList = ({ request }: { readonly request: FuturesFundRequest }) => (
  <RecordList
    {...usePagedList(futuresFundFlow(request))}
    renderItem={(fund) => <FundCard fund={fund} usualCoin={request.coin} />}
  />
);

const PLACES = 6;

interface FundCardProps {
  readonly fund: FuturesFund;
  /** Stands in where the exchange names none. */
  readonly usualCoin: string;
}

function FundCard({ fund, usualCoin }: FundCardProps) {
  const t = useText();
  const amount =
    fund.amount === null
      ? '--'
      : prefixPlusSign(formatDecimal(fund.amount, PLACES, { trimZeros: true }));
  return (
    <Card className="p-3">
      <FigureGrid
        columns={2}
        figures={[
          { label: t('trade_assetType'), value: fund.symbol || usualCoin || 'USDT' },
          { label: t('trade_type'), value: fundSceneName(fund.typeCode, fund.type, t) },
          {
            label: t('trade_total'),
            value: amount,
            valueClassName: `font-semibold ${signedValueColour(amount)}`,
          },
          { label: t('trade_time'), value: formatDate(fund.timeMillis) },
        ]}
      />
    </Card>
  );
}
