/*
 * Lets the user enter an amount in USDT and top up a card with it. `useTopUpForm` provides the
 * calculator for the input along with the limits, the costs, any problem and the balance
 * afterwards. The screen turns these into texts, and `useTopUp` provides the function that sends
 * the costs when the keypad is submitted. `isTyping` connects the amount box, which opens the
 * keypad, with the keypad, which can close itself.
 */
import { useQueryClient } from '@tanstack/react-query';
import { ArrowRight, Info } from 'lucide-react';
import { useState } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { type UserCard, useUserCards } from '@/data/cards';
import { useCoin } from '@/data/markets';
import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { push, type ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { AmountBox } from '@/ui-kit/CalculatorKeypad/AmountBox';
import { CalculatorKeypad } from '@/ui-kit/CalculatorKeypad/CalculatorKeypad';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { Divider } from '@/ui-kit/Divider/Divider';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RollingNumber } from '@/ui-kit/RollingNumber/RollingNumber';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { openDepositOrWithdrawal } from '@/views/assets';
import { CardNetworkLogo } from '../CardNetworkLogo';
import { feeRateText } from '../feeRateText';
import { RecentTopUps } from '../records/RecentRecords';
import { KeypadHeader } from '../topUp/KeypadHeader';
import { useTopUp } from '../topUp/useTopUp';
import { useTopUpForm } from '../topUp/useTopUpForm';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    /**
     * The whole card is passed, not just its id, so that the page has something to show before the
     * list of cards is loaded.
     */
    card: UserCard;
  }
}

/** Tops up a card from the spot account. */
export function TopUpScreen({ card: passedCard }: ScreenProps<'/zIzavRechargeScreen'>) {
  const t = useText();
  useLiveBalances('spot');
  const client = useQueryClient();
  // The card from the loaded list is preferred, because its balance follows reloads, while the
  // passed one stays as it was when the page opened. The passed card fills in while the list is
  // loading or if the card isn't in it, so `card` is never undefined.
  const card = useUserCards().data?.find(({ id }) => id === passedCard.id) ?? passedCard;
  const [isTyping, setTyping] = useState(false);
  const { canTopUp, calculator, balance, terms, costs, problem, balanceAfter } = useTopUpForm(card);
  // `useTopUp` gets the function that clears the input, because the calculator belongs to the form
  // and not to the sending.
  const send = useTopUp(card, calculator.clear);
  // Accepts undefined, because the error texts below are built on every render, even while `terms`
  // is missing.
  const limit = (amount: Decimal | undefined) => `${formatDecimal(amount, 2)} USDT`;
  // The keys must match the values that `problem` can have, since the text is looked up by them.
  const errors = {
    belowMin: t('cards_amountAtLeast', { amount: limit(terms?.min) }),
    aboveMax: t('cards_amountAtMost', { amount: limit(terms?.max) }),
    exceedsBalance: t('assets_rechargeInsufficient'),
  };
  // If the card can't be topped up, that message wins over any problem with the amount. If there
  // is no problem, the missing value becomes an empty error text at the amount box.
  const error = canTopUp ? problem && errors[problem] : t('cards_takesNothing');
  const deposit = async () => {
    // Closes the keypad first, so that it isn't still open when the user comes back from the
    // deposit.
    setTyping(false);
    await openDepositOrWithdrawal(client, 'deposit', 'USDT');
  };
  // Submitting does nothing as long as there are no costs. The balance counts as insufficient only
  // if both it and the costs are known, and `=== true` turns the undefined of missing costs into
  // false. The comparison uses the total and is strict: with a balance of 100, a total of 101 is
  // too much, but exactly 100 is enough.
  return (
    <PageFrame bar={<NavigationBar title={t('cards_topUp')} />} onRefresh={useReloadVisibleData()}>
      <div className="space-y-5 py-3">
        <CardLine card={card} balanceAfter={balanceAfter} />
        <AmountBox
          label={t('assets_rechargeAmount')}
          text={calculator.text}
          unit="USDT"
          active={isTyping}
          onClick={() => setTyping(true)}
          error={error ?? ''}
        />
        <Costs rate={card.feeRate} fee={costs?.fee} total={costs?.total} />
        <Divider />
        <section className="-mx-4">
          <PressableSurface
            onClick={() => push('/zIzavRechargeRecordsListScreen', { cardNo: card.cardNo })}
            className="flex min-h-11 w-full items-center justify-between px-4 font-medium text-14"
          >
            {t('assets_rechargeRecords')}
            <EndArrow size={18} className="text-tertiary" />
          </PressableSurface>
          <RecentTopUps cardNo={card.cardNo} />
        </section>
      </div>
      <CalculatorKeypad
        open={isTyping}
        onClose={() => setTyping(false)}
        calculator={calculator}
        submitLabel={t('cards_topUp')}
        onSubmit={() => costs && send(costs)}
        header={
          <KeypadHeader
            balance={balance}
            isInsufficient={balance !== null && costs?.total.gt(balance) === true}
            onDeposit={deposit}
          />
        }
      />
    </PageFrame>
  );
}

interface CardLineProps {
  readonly card: UserCard;
  /**
   * Null if there is no balance to show for after the top-up. '--' then stands in its place.
   */
  readonly balanceAfter: Decimal | null;
}

/** The card, with its balance before and after the top-up. */
function CardLine({ card, balanceAfter }: CardLineProps) {
  const t = useText();
  // Serves as the visible label, as the label of the info button and as the title of the tip. It
  // names the currency, so the two amounts below are shown without one.
  const label = `${t('assets_rechargeCardBalanceSimple')} (${card.coinSymbol})`;
  // `dir="ltr"` keeps the dots in front of the last digits in right-to-left languages.
  // `balanceAfter` can be tested for truth, because a `Decimal` is an object and even zero is
  // truthy. The current balance is compared with null explicitly, so that no other value is shown
  // as '--'.
  return (
    <div className="flex items-center gap-3 text-14">
      <CardNetworkLogo organization={card.organization} height={20} />
      <div className="border-e pe-3">
        <p className="text-12 text-secondary">{t('assets_cardTitle')}</p>
        <p dir="ltr" className="font-medium tabular-nums">{`·· ${card.cardNumberLast}`}</p>
      </div>
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-1 text-12 text-secondary">
          {label}
          <IconButton
            icon={Info}
            size="small"
            label={label}
            onClick={() =>
              showTip({ title: label, message: t('assets_rechargeDetailsAfterAmountTips') })
            }
          />
        </p>
        <p className="flex flex-wrap items-center gap-x-2 font-medium tabular-nums">
          <bdi>{card.balance === null ? '--' : formatDecimal(card.balance, 2)}</bdi>
          <Icon icon={ArrowRight} size={15} className="text-tertiary" />
          {balanceAfter ? (
            <RollingNumber text={formatDecimal(balanceAfter, 2)} className="text-rise" />
          ) : (
            <span>--</span>
          )}
        </p>
      </div>
    </div>
  );
}

interface CostsProps {
  /** In percent. */
  readonly rate: string | null;
  /**
   * Undefined while there are no costs. The row then stays without a value, which differs from a
   * fee of zero.
   */
  readonly fee: Decimal | undefined;
  readonly total: Decimal | undefined;
}

function Costs({ rate, fee, total }: CostsProps) {
  const t = useText();
  const coin = useCoin('USDT');
  // Returns undefined without an amount, but shows a zero, since a `Decimal` object is truthy. No
  // number of decimals is given here, whereas the card balances are formatted with two. The unit
  // is a string in braces, because JSX would drop its leading space at the line break.
  const rolling = (amount: Decimal | undefined) =>
    amount && (
      <>
        <RollingNumber text={formatDecimal(amount, undefined)} />
        {' USDT'}
      </>
    );
  // The row with the paying coin doesn't wait for `coin`. Until that is available, just the source
  // of the icon is undefined, and the name is still shown.
  return (
    <section className="space-y-3">
      <LabelledValue
        label={t('assets_rechargeUseToPay')}
        value={
          <span className="inline-flex items-center gap-1.5">
            <CoinIcon coin="USDT" source={coin?.icon} size={16} />
            USDT
          </span>
        }
      />
      <LabelledValue
        label={t('cards_topUpFee', { rate: feeRateText(rate) })}
        value={rolling(fee)}
      />
      <LabelledValue size="large" label={t('assets_rechargeTotalPay')} value={rolling(total)} />
    </section>
  );
}
