import { useFuturesAssets } from '@/data/balances';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

const PLACES = 4;

/** The futures account of each margin coin. */
export function Assets() {
  const t = useText();
  const amount = (value: string | null) => value && formatDecimal(value, PLACES);
  return (
    <LoadState
      of={useFuturesAssets()}
      isEmpty={({ accountList }) => accountList.length === 0}
      loading={<CardListSkeleton cards={2} />}
    >
      {({ accountList }) => (
        <div className="space-y-3 pt-3">
          {accountList.map((account) => (
            <Card key={account.symbol} className="space-y-3 p-3">
              <h3 className="font-semibold text-14">{account.symbol}</h3>
              <FigureGrid
                figures={[
                  { label: t('trade_totalAmount'), value: amount(account.totalAmount) },
                  { label: t('trade_available'), value: amount(account.availableForOpen) },
                  { label: t('trade_margin'), value: amount(account.totalMargin) },
                ]}
              />
            </Card>
          ))}
        </div>
      )}
    </LoadState>
  );
}
