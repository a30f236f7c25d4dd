/*
 * Lays out the whole transfer form: accounts, coin, amount, available maximum, tips and the
 * confirm button. The state and its rules live in useTransferForm; this component passes user
 * input to it and shows what it derives. Changes of account and coin both go through
 * form.changeRoute, which also clears the amount. Confirming passes the current route and amount
 * to useSendTransfer.
 */
import { coinLabel } from '@/data/assets/display';
import { findCoin, useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { roundTransferAmount, TRANSFER_DECIMALS } from '@/lib/transfers';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { useValueAtTap } from '@/ui-kit/LoadingOverlay/useValueAtTap';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { showToast } from '@/ui-kit/Toast/showToast';
import { useSendTransfer } from '@/views/transfers';
import type { TransferAccounts } from '../useTransferAccounts';
import { AccountPair } from './AccountPair';
import { MissingAccountNotice } from './MissingAccountNotice';
import { TransferableAmount } from './TransferableAmount';
import type { TransferRoute } from './transferRoute';
import { useTransferForm } from './useTransferForm';

interface TransferFormProps {
  accounts: TransferAccounts;
  initialRoute: TransferRoute;
}

export function TransferForm({ accounts, initialRoute }: TransferFormProps) {
  const t = useText();
  const form = useTransferForm(accounts, initialRoute);
  const { from, to, coin, coins, missingAccount, maxAmount, amount } = form;
  // form.clear empties the amount and ends the "all" mode, but keeps the accounts and the coin for
  // a further transfer.
  const { send, isSending } = useSendTransfer(form.clear);
  // Only the amount field and its "too much" error read these values. Sending and the check for
  // the confirm button use the live ones from the form.
  const displayed = useValueAtTap({ amount, isTooMuch: form.isTooMuch });
  const info = useCoin(coin);
  // Uses || so that an empty showName falls back to the coin as well, not just a missing one.
  const unit = info?.showName || coin;

  async function changeCoin() {
    // `coins` is undefined while the list is unknown, and empty if the two accounts share no coin.
    // Either way there is nothing to choose from.
    if (!coins?.length) return showToast(t('common_noData'), 'warning');
    // The options keep the order of `coins`, since the answer is an index into that array.
    // `selected` is -1 if the accounts don't support the current coin.
    const index = await chooseOption({
      title: t('assets_selectCurrency'),
      options: coins.map((name) => ({
        label: coinLabel(name),
        leading: <CoinIcon coin={name} source={findCoin(name)?.icon} size={24} />,
      })),
      selected: coins.indexOf(coin),
    });
    // Compares with undefined because 0 is a valid index, the first coin. Picking the current coin
    // again still counts as a change and clears the amount.
    const next = index === undefined ? undefined : coins[index];
    if (next) form.changeRoute({ coin: next });
  }
  // The button gets this only while form.canSend holds: the maximum is known, and the amount is
  // above zero and not above that maximum. In "all" mode `amount` is the rounded maximum, and
  // isAll tells the sender that it wasn't typed.
  const confirm = () => void send({ from, to, coin, amount, isAll: form.isAll });

  return (
    <>
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <div className="flex flex-col gap-4 px-4 pt-2">
          <AccountPair accounts={accounts} route={{ from, to, coin }} onChange={form.changeRoute} />
          {missingAccount && <MissingAccountNotice account={missingAccount} />}
          <SelectField
            aria-label={t('assets_selectCurrency')}
            value={unit}
            leading={<CoinIcon coin={coin} source={info?.icon} size={28} />}
            error={
              form.isCoinUnsupported
                ? t('assets_transferCoinUnsupported', { coin: unit })
                : undefined
            }
            onOpen={changeCoin}
          />
          <div className="flex flex-col gap-2">
            <AmountField
              label={t('assets_transferAmount')}
              placeholder={t('assets_transferPleaseInputAmount')}
              value={displayed.amount}
              onChange={form.setAmount}
              decimals={TRANSFER_DECIMALS}
              unit={unit}
              action={{ label: t('assets_transferAll'), onClick: form.setMaximum }}
              error={
                displayed.isTooMuch
                  ? t('assets_balanceInsufficient')
                  : form.isLate
                    ? t('common_networkError')
                    : undefined
              }
            />
            <TransferableAmount
              amount={
                maxAmount &&
                `${formatDecimal(roundTransferAmount(maxAmount, from), undefined)} ${unit}`
              }
              bonus={from === 'futures' ? accounts.bonus : null}
            />
          </div>
          <section className="text-12 text-secondary">
            <h2 className="pb-1 font-medium text-primary">{t('assets_transferTips')}</h2>
            <p>
              {t(
                from === 'earn' || to === 'earn'
                  ? 'assets_transferTipsContent'
                  : 'assets_transferTipsContentNormal',
              )}
            </p>
          </section>
        </div>
      </PullToRefresh>
      <footer className="shrink-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button
          label={t('assets_confirm')}
          loading={isSending}
          onClick={form.canSend ? confirm : undefined}
        />
      </footer>
    </>
  );
}
