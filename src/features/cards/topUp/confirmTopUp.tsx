import type { UserCard } from '@/data/cards';
import { findCoin } from '@/data/markets';
import type { CardCosts } from '@/lib/cards';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { formatUsdt } from '../formatUsdt';

/** Shows the exact amounts that will be paid, and asks the user to confirm them. */
export async function confirmTopUp(card: UserCard, costs: CardCosts): Promise<boolean> {
  const isSure = await openSheet<boolean>({
    title: l10nTranslate('assets_confirmToRecharge'),
    content: () => <TopUpSummary card={card} costs={costs} />,
    footer: (close) => (
      <Button label={l10nTranslate('assets_confirm')} onClick={() => close(true)} />
    ),
  });
  return isSure === true;
}

interface TopUpSummaryProps {
  readonly card: UserCard;
  readonly costs: CardCosts;
}

const TopUpSummary = ({ card, costs }: TopUpSummaryProps) => (
  <div className="space-y-3 py-2">
    <p className="text-12 text-secondary">{l10nTranslate('assets_rechargeAmount')}</p>
    <p className="flex items-center gap-2 font-bold text-24 tabular-nums">
      <CoinIcon coin="USDT" source={findCoin('USDT')?.icon} size={20} />
      <ShrinkText>
        <bdi>{formatUsdt(costs.amount)}</bdi>
      </ShrinkText>
    </p>
    <Card className="space-y-3 border p-3">
      <LabelledValue
        label={l10nTranslate('assets_rechargeCurrentCardNo')}
        value={`···· ${card.cardNumberLast}`}
      />
      <LabelledValue
        label={l10nTranslate('assets_rechargeCardBalance')}
        value={card.balance && `${formatDecimal(card.balance, undefined)} ${card.coinSymbol}`}
      />
      <LabelledValue label={l10nTranslate('assets_rechargeFee')} value={formatUsdt(costs.fee)} />
      <LabelledValue
        size="large"
        label={l10nTranslate('assets_rechargeTotalPay')}
        value={formatUsdt(costs.total)}
      />
    </Card>
  </div>
);
