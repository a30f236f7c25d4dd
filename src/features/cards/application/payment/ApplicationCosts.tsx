import { Info } from 'lucide-react';
import { useState } from 'react';
import { useCoin } from '@/data/markets';
import { CARD_DECIMALS } from '@/lib/cards';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { Divider } from '@/ui-kit/Divider/Divider';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { feeRateText } from '../../feeRateText';
import { formatUsdt } from '../../formatUsdt';
import type { CardTypeDetail } from '../CardTypeDetail';
import type { FirstTopUp } from './useFirstTopUp';

interface ApplicationCostsProps {
  readonly type: CardTypeDetail;
  readonly topUp: FirstTopUp;
}

/** Amount of the first top-up, the fees and the total. */
export function ApplicationCosts({ type, topUp }: ApplicationCostsProps) {
  const t = useText();
  const coin = useCoin('USDT');
  const { terms, costs } = topUp;
  return (
    <section className="space-y-3">
      <TopUpAmountField topUp={topUp} />
      <LabelledValue
        label={t('assets_openCardFee')}
        value={terms && `${formatDecimal(terms.price, 2)} USDT`}
      />
      <LabelledValue
        label={t('cards_fee', { rate: feeRateText(type.feeRate) })}
        value={formatUsdt(costs?.fee)}
      />
      <LabelledValue
        size="large"
        label={t('assets_rechargeTotalPay')}
        value={formatUsdt(costs?.total)}
      />
      <Divider />
      <h3 className="font-medium text-14">{t('assets_paymentMethod')}</h3>
      <p className="flex min-h-11 items-center gap-2 rounded-[10px] border border-line-strong px-3 text-14">
        <CoinIcon coin="USDT" source={coin?.icon} size={18} />
        USDT
      </p>
    </section>
  );
}

function TopUpAmountField({
  topUp: { amount, setAmount, terms, problem },
}: Pick<ApplicationCostsProps, 'topUp'>) {
  const t = useText();
  const [hasLostFocus, setLostFocus] = useState(false);
  const title = t('assets_openCardApplyMinFistPrice');
  const explain = () =>
    showTip({
      title,
      message: [t('assets_openCardApplyPaymentTips1'), t('assets_openCardApplyPaymentTips2')].join(
        '\n\n',
      ),
    });
  const minText = formatUsdt(terms?.min) ?? '--';
  const errors = {
    belowMin: t('cards_topUpAtLeast', { amount: minText }),
    aboveMax: t('cards_topUpAtMost', { amount: formatUsdt(terms?.max) ?? '--' }),
    // `PaymentBar` reports this one, next to the button.
    exceedsBalance: undefined,
  };
  return (
    <AmountField
      label={t('assets_rechargeFirstTime')}
      actions={
        <IconButton
          icon={Info}
          size="small"
          label={title}
          onClick={explain}
          className="-me-1 text-tertiary"
        />
      }
      placeholder={t('cards_atLeast', { amount: minText })}
      value={amount}
      onChange={setAmount}
      decimals={CARD_DECIMALS}
      unit="USDT"
      onFocus={() => setLostFocus(false)}
      onBlur={() => setLostFocus(true)}
      error={hasLostFocus && problem ? errors[problem] : undefined}
    />
  );
}
