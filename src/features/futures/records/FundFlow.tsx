import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { FUTURES_QUOTES, useTradedContract } from '@/data/futures/account';
import {
  type FuturesFundRequest,
  fundSceneName,
  fundScenes,
  futuresFundFlow,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { FundLine } from '@/views/futures';
import { RecordList } from '@/views/records';
import { DaysFilter } from './DaysFilter';
import { FilteredRecords } from './FilteredRecords';

/** Those that contracts are settled in; empty for all. */
const COINS: readonly string[] = ['', ...FUTURES_QUOTES];

/** All that has moved the futures account: first of the coin that is traded in. */
export function FundFlow() {
  const t = useText();
  const quote = useTradedContract()?.quote ?? '';
  const usual = COINS.includes(quote) ? quote : '';
  const scenes = useQuery(fundScenes).data ?? [];
  const [chosen, setChosen] = useState<Partial<FuturesFundRequest>>({});
  const change = (part: Partial<FuturesFundRequest>) => setChosen({ ...chosen, ...part });
  const request = { code: null, coin: usual, range: null, ...chosen };
  const { code, coin, range } = request;
  return (
    <FilteredRecords list={<FundList request={request} />}>
      <DropdownSelector
        title={t('assets_selectCurrency')}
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
    {...useLivePagedList(futuresFundFlow(request))}
    renderItem={(fund) => (
      <Card className="p-3">
        <FundLine fund={fund} usualCoin={request.coin} />
      </Card>
    )}
  />
);
