/*
 * Shows the futures calculators for one contract and lets the user switch to another. The outer
 * component settles which contract applies and covers the time when none is known; the inner one
 * receives a contract that is surely present, so its hooks need no null handling. A choice made in
 * the inner component goes back up through `onChoose`, is stored in the outer state and returns as
 * the new `contract`.
 */
import { useState } from 'react';
import { type Contract, useTradedContract } from '@/data/futures/account';
import { findSymbol, reloadSymbols, useSymbol, useSymbolTable } from '@/data/markets';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { DropdownTitleButton } from '@/ui-kit/DropdownTitleButton/DropdownTitleButton';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseSymbol } from '@/views/markets';
import { useSettingsFailureToast } from '../account/useSettingsFailureToast';
import { CalculatorPage } from '../calculator/CalculatorPage';
import type { CalculatorKind } from '../calculator/calculator';

export function CalculatorScreen({ coin }: ScreenProps<'/futuresCalculatorScreen'>) {
  const requestedContract = useSymbol('future', coin);
  const traded = useTradedContract();
  const status = useSymbolTable('future', (table) => table.status);
  const [selectedContract, setSelectedContract] = useState<Contract | null>(null);
  // The user's choice wins over the contract from the route, which wins over the one being traded.
  // Since the choice starts as null, a late result of either lookup still takes effect until the
  // user picks something.
  const contract = selectedContract ?? requestedContract ?? traded;
  if (contract) return <Calculator contract={contract} onChoose={setSelectedContract} />;
  // The table status matters only without a contract. A reload of the symbols therefore does not
  // replace a calculator that is already displayed.
  return (
    <PageFrame bar={<NavigationBar title="" />}>
      {status === 'loading' ? (
        <PageSkeleton />
      ) : (
        <FailedState onRetry={() => reloadSymbols('future')} className="py-20" />
      )}
    </PageFrame>
  );
}

interface CalculatorProps {
  readonly contract: Contract;
  readonly onChoose: (contract: Contract) => void;
}

function Calculator({ contract, onChoose }: CalculatorProps) {
  const t = useText();
  const { symbol } = contract;
  useSettingsFailureToast(contract);
  // Kind and visit live above the page that is keyed by symbol. Choosing another contract remounts
  // that page but leaves the user on the same calculator.
  const [kind, setKind] = useState<CalculatorKind>('profit');
  // Changes whenever the user switches between the calculators. That clears their fields.
  const [visit, setVisit] = useState(0);
  const selectKind = (next: CalculatorKind) => {
    setKind(next);
    setVisit(visit + 1);
  };
  const choose = async () => {
    const selected = await chooseSymbol({ market: 'future', symbol, onlyThisMarket: true });
    // The sheet's result is looked up again to get the full contract. A dismissed sheet or a
    // symbol that is not found leaves the present contract in place.
    const next = selected && findSymbol('future', selected.symbol);
    if (next) onChoose(next);
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={<DropdownTitleButton title={symbol} onClick={choose} />} />}
    >
      <Tabs<CalculatorKind>
        tabs={[
          { value: 'profit', label: t('trade_calculatorProfit') },
          { value: 'target', label: t('trade_closePrice') },
          { value: 'liquidation', label: t('trade_liqPrice') },
        ]}
        value={kind}
        onChange={selectKind}
      >
        <TabBar fill size="small" />
        <TabPages<CalculatorKind>>
          {(visibleKind) => (
            <div className="page-scroller h-full overflow-y-auto overscroll-contain">
              <CalculatorPage key={symbol} kind={visibleKind} contract={contract} visit={visit} />
            </div>
          )}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
