import { HIDDEN_AMOUNT } from '@/data/assets/display';
import type { CopySummary } from '@/data/copying/copies';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { Tag } from '@/ui-kit/Tag/Tag';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { signedValueProps } from '../figures/signedValueProps';

interface CopyCardProps {
  readonly copy: CopySummary;
  readonly isRunning: boolean;
  /** Whether the user has hidden amounts. Only some pages offer this. */
  readonly hidesAmounts?: boolean | undefined;
}

const EXACT = { decimals: 8, trimZeros: true };

/** Formats the profit share as a negative amount, because the lead trader gets it from the copy. */
function profitShareProps(amount: string | null) {
  const text = amount === null ? formatDecimal(0, 2) : formatDecimal(amount, EXACT.decimals, EXACT);
  // Zero and negative amounts stay as they are.
  const value = /^[^-]*[1-9]/.test(text) ? `-${text}` : text;
  return { value, valueClassName: signedValueColour(value, 'text-primary') };
}

/** Profit and loss from copying one lead trader. */
export function CopyCard({ copy, isRunning, hidesAmounts = false }: CopyCardProps) {
  const t = useText();
  const { leaderUid: uid, leaderNickName: name, leaderAvatar, followDays } = copy;
  const figure = (label: string, formatted: ReturnType<typeof signedValueProps>) => ({
    label: `${t(label)} (USDT)`,
    ...(hidesAmounts ? { value: HIDDEN_AMOUNT } : formatted),
  });
  const total = figure('trade_totalPnl', signedValueProps(copy.totalPnl, EXACT));
  const net = figure('trade_netPnl', signedValueProps(copy.netPnl, EXACT));
  const open = () =>
    push(
      isRunning
        ? '/futuresCopierCurrentCopyDetailsScreen'
        : '/futuresCopierHistoryCopyDetailsScreen',
      { uid },
    );
  return (
    <Card className="space-y-3 p-3">
      <div className="flex items-center gap-2">
        <Avatar source={leaderAvatar} name={name} size={32} />
        <div className="min-w-0 flex-1">
          <p className="flex flex-wrap items-center gap-x-1.5">
            <span className="own-text-direction truncate font-medium text-14">{name || '--'}</span>
            <span className="shrink-0">
              <Tag>{t('trade_smartCopy')}</Tag>
            </span>
          </p>
          <p className="text-11 text-secondary">
            {t('trade_followTraderXxxDays', { days: followDays ?? '--' })}
          </p>
        </div>
        {uid && (
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('trade_copyDetails')}
            onClick={open}
          />
        )}
      </div>
      <LabelledValueGrid
        columns={2}
        figures={
          isRunning
            ? [
                figure('trade_realizedPnl', signedValueProps(copy.realizedPnl, EXACT)),
                figure('trade_unPnl', signedValueProps(copy.unrealizedPnl, EXACT)),
                total,
                net,
              ]
            : [
                total,
                figure('trade_profitShareAmount', profitShareProps(copy.profitShareAmount)),
                net,
              ]
        }
      />
    </Card>
  );
}
