import { HIDDEN_AMOUNT } from '@/data/assets/display';
import type { CopySummary } from '@/data/copying/copies';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { Tag } from '@/ui-kit/Tag/Tag';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { signed } from '../figures/signed';

interface CopyCardProps {
  readonly copy: CopySummary;
  readonly isRunning: boolean;
  /** For pages on which the user can hide amounts. */
  readonly hidesAmounts?: boolean | undefined;
}

const EXACT = { places: 8, trimZeros: true };

/** The lead trader's part leaves the copy. */
function shareFigure(amount: string | null) {
  const text = amount === null ? formatDecimal(0, 2) : formatDecimal(amount, EXACT.places, EXACT);
  const value = /^[^-]*[1-9]/.test(text) ? `-${text}` : text;
  return { value, valueClassName: signedValueColour(value, 'text-primary') };
}

/** What copying one lead trader brings, or has brought. */
export function CopyCard({ copy, isRunning, hidesAmounts = false }: CopyCardProps) {
  const t = useText();
  const { leaderUid: uid, leaderNickName: name, leaderAvatar, followDays } = copy;
  const figure = (label: string, shown: ReturnType<typeof signed>) => ({
    label: `${t(label)} (USDT)`,
    ...(hidesAmounts ? { value: HIDDEN_AMOUNT } : shown),
  });
  const total = figure('trade_totalPnl', signed(copy.totalPnl, EXACT));
  const net = figure('trade_netPnl', signed(copy.netPnl, EXACT));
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
            <span className="names-own-way truncate font-medium text-14">{name || '--'}</span>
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
      <FigureGrid
        columns={2}
        figures={
          isRunning
            ? [
                figure('trade_realizedPnl', signed(copy.realizedPnl, EXACT)),
                figure('trade_unPnl', signed(copy.unrealizedPnl, EXACT)),
                total,
                net,
              ]
            : [total, figure('trade_profitShareAmount', shareFigure(copy.profitShareAmount)), net]
        }
      />
    </Card>
  );
}
