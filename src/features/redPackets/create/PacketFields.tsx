import { balanceOf, useSpotBalances } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { type CreationProblem, MAX_SHARES } from '@/lib/redPackets';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { useValueAtTap } from '@/ui-kit/LoadingOverlay/useValueAtTap';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { TextField } from '@/ui-kit/TextField/TextField';
import type { PacketCoin } from '../queries';
import { choosePacketCoin } from './choosePacketCoin';
import type { PacketForm } from './usePacketForm';

const MAX_GREETING_LENGTH = 60;

const PROBLEM_TEXTS: Readonly<Partial<Record<CreationProblem, string>>> = {
  noAmount: 'home_redpackAmountInvalidError',
  tooSmall: 'home_redpackAmountMinimumError',
  moreThanAvailable: 'assets_redpackSpotAvailableExceededError',
  belowMinWorth: 'home_redpackEstimatePositiveError',
};

interface PacketFieldsProps {
  readonly coins: readonly PacketCoin[];
  readonly form: PacketForm;
}

export function PacketFields({ coins, form }: PacketFieldsProps) {
  const t = useText();
  const { coin, unit, decimals, available, usdtValue, isUsdtValueMissing, problem, shares } = form;
  const icon = useCoin(coin)?.icon;
  const balances = useSpotBalances().data;
  const problemText = useValueAtTap(problem && PROBLEM_TEXTS[problem]);
  const amountText = (value: Parameters<typeof formatDecimal>[0]) =>
    `${formatDecimal(value, decimals, { trimZeros: true })} ${unit}`;

  async function chooseCoin() {
    const coinsWithBalances = coins.map((option) => ({
      ...option,
      balance: balanceOf(balances, option.coinSymbol)?.normalBalance ?? option.balance,
    }));
    const selected = await choosePacketCoin(coinsWithBalances, coin);
    if (selected) form.setCoin(selected);
  }
  return (
    <div className="space-y-5">
      <div className="space-y-1">
        <SelectField
          label={t('home_redpackAvailableCoin')}
          value={unit}
          leading={<CoinIcon coin={coin} source={icon} size={24} />}
          onOpen={chooseCoin}
          error={form.isCoinUnavailable ? t('home_redpackCoinGone') : undefined}
        />
        <LabelledValue
          label={t('home_redpackSpotAvailable')}
          value={available && `${formatDecimal(available, decimals)} ${unit}`}
        />
      </div>
      <AmountField
        label={t('home_redpackIssueAmount')}
        placeholder={t('home_redpackIssueAmountHint')}
        value={form.amount}
        onChange={form.setAmount}
        decimals={decimals}
        unit={unit}
        error={problemText ? t(problemText) : undefined}
        note={
          usdtValue
            ? t('home_redpackApproxAmount', {
                value: formatDecimal(usdtValue, 2, { trimZeros: true }),
                coin: 'USDT',
              })
            : t(isUsdtValueMissing ? 'home_redpackEstimateUnavailable' : 'home_redpackApproxEmpty')
        }
      />
      <AmountField
        label={t('home_redpackCount')}
        value={form.count}
        onChange={form.setCount}
        decimals={0}
        note={
          shares
            ? t('home_redpackEachAndTotal', {
                each: amountText(shares.each),
                total: amountText(shares.total),
              })
            : t('home_redpackCountRangeError', { max: MAX_SHARES })
        }
      />
      <TextField
        label={t('home_redpackGreeting')}
        value={form.greeting}
        onChange={form.setGreeting}
        maxLength={MAX_GREETING_LENGTH}
        error={form.greeting.trim() === '' ? t('home_redpackRequiredMissingError') : undefined}
        counter
      />
    </div>
  );
}
