/*
 * Renders the form for a payment to another user and opens the confirmation screen once the
 * payment is permitted. The payee comes either from a scanned code or from the contact field, and
 * `usePayee` holds the result in both cases. Balance and costs of the coin become the terms for
 * `useWithdrawalAmount`, whose result feeds the amount fields and the footer. Continuing first
 * requests permission for the contact and only then pushes the entry, so a refusal is told on this
 * form.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { requestPaymentPermission } from '@/data/addressBook';
import { useCoinBalance } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { canSendOrNotify } from '@/data/sending';
import { withdrawalCostsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { failureMessageOf, responseIsSuccess, retryUntilLoaded } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Card } from '@/ui-kit/Card/Card';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { ContactField } from '@/views/addressBook';
import { CoinField } from '@/views/coins';
import { withdrawalActionKey } from '../confirm/sendWithdrawal';
import { choosePayee } from '../picker/choosePayee';
import { FormFrame } from './FormFrame';
import { PaymentRemark } from './PaymentRemark';
import { usePayee } from './usePayee';
import { useWithdrawalAmount } from './useWithdrawalAmount';
import { WithdrawalAmountFields } from './WithdrawalAmountFields';
import { WithdrawalFooter } from './WithdrawalFooter';
import { paymentTerms, refusalMessageOf } from './withdrawalTerms';

/**
 * Once the balance is known, any other value of `innerTransferOpen` closes payments for the coin.
 */
const PAYMENTS_OPEN = 1;

/**
 * A payment has no network to choose, so the costs are queried by coin at once. The balance takes
 * part in the terms too, and they are worked out again when either changes.
 */
function usePaymentTerms(coin: string) {
  const balance = useCoinBalance(coin);
  const precision = useCoin(coin)?.showPrecision;
  const { data: costs, failureReason } = useQuery({
    ...withdrawalCostsQuery(coin),
    ...retryUntilLoaded,
  });
  return {
    terms: paymentTerms(balance, { costs, precision }),
    refusal: refusalMessageOf(failureReason),
  };
}

/** Payee from a scanned QR code. The user can't change them in the form. */
interface ScannedPayee {
  /**
   * Only this UID is used to look up the payee. The other fields are for display: the confirmation
   * screen gets nickname and avatar from the `payee` that `usePayee` returns.
   */
  readonly transferUid: string;
  readonly nickName: string;
  readonly email: string;
  readonly avatarUrl: string;
}

interface PaymentFormProps {
  coin: string;
  onCoinChange: (coin: string) => void;
  scanned: ScannedPayee | null;
}

/** Form for a payment to another user of the exchange. */
export function PaymentForm({ coin, onCoinChange, scanned }: PaymentFormProps) {
  const t = useText();
  const client = useQueryClient();
  const { state, hasEntryChanged, saved, isTrusted, choose } = usePayee(
    scanned ? { kind: 'uid', account: scanned.transferUid, dialCode: '' } : undefined,
  );
  // Kept as typed, and trimmed only when it is handed to the confirmation screen.
  const [remark, setRemark] = useState('');
  const { terms: loadedTerms, refusal } = usePaymentTerms(coin);
  const amountField = useWithdrawalAmount(coin, loadedTerms);
  const balance = useCoinBalance(coin);
  // A balance that hasn't loaded doesn't count as closed, otherwise the coin field would show an
  // error during loading.
  const arePaymentsClosed = balance !== undefined && balance.innerTransferOpen !== PAYMENTS_OPEN;

  const { contact, payee } = state;
  const { arriving, problem, terms } = amountField;

  async function openAddressBook() {
    const selected = await choosePayee(client);
    if (selected) choose(selected);
  }
  // Needs a resolved payee, not just a typed contact. While this is falsy the footer gets no
  // handler.
  const canContinue = payee && !arePaymentsClosed && arriving && terms.fee && problem === null;
  async function openConfirmation() {
    if (!canContinue || !canSendOrNotify(withdrawalActionKey(coin))) return;
    // The session is remembered before the wait, because the user may have changed by the time the
    // answer arrives. An answer for an earlier session is dropped without a message, so its
    // payment never opens under another account.
    const session = currentSession();
    const permission = await blockPageWhile(requestPaymentPermission(contact));
    if (!isCurrentSession(session)) return;
    if (!responseIsSuccess(permission)) return showToast(failureMessageOf(permission));
    const mayHaveBeenSent = await push('/dwWithdrawInnerConfirmScreen', {
      withdrawal: {
        kind: 'internal',
        coin,
        amount: arriving.toFixed(),
        fee: terms.fee?.toFixed() ?? '',
        decimals: terms.decimals,
        contact,
        uid: payee.uid,
        nickname: payee.nickname,
        avatarUrl: payee.avatarUrl,
        remark: remark.trim(),
        saved,
        isTrusted,
      },
    });
    // Only the amount is cleared, which prevents a repeated payment by a second tap. Payee and
    // remark stay for the next one.
    if (mayHaveBeenSent) amountField.setAmount('');
  }

  return (
    <FormFrame
      footer={
        <WithdrawalFooter
          coin={coin}
          amountField={amountField}
          onSend={canContinue ? openConfirmation : undefined}
        />
      }
    >
      <CoinField
        purpose="withdraw"
        coin={coin}
        onChange={onCoinChange}
        error={arePaymentsClosed ? t('assets_transferUnsupported') : undefined}
      />
      {scanned ? (
        <ScannedCard payee={scanned} problem={state.problem} />
      ) : (
        <ContactField
          state={state}
          onAddressBook={openAddressBook}
          note={hasEntryChanged ? t('assets_addressBookChanged') : undefined}
        />
      )}
      <WithdrawalAmountFields coin={coin} amountField={amountField} refusal={refusal} />
      <PaymentRemark value={remark} onChange={setRemark} />
    </FormFrame>
  );
}

/**
 * Stands in for the contact field when the payee was scanned. It shows the scanned data even if
 * the lookup failed, with the problem below it; `problem` is a text key, translated here.
 */
function ScannedCard({ payee, problem }: { payee: ScannedPayee; problem: string | null }) {
  const t = useText();
  const { nickName, email, transferUid, avatarUrl } = payee;
  return (
    <Card className="flex items-center gap-3 p-4">
      <Avatar source={avatarUrl} name={nickName} size={40} />
      <span className="min-w-0 flex-1 text-12 text-secondary">
        <span className="block">{t('assets_transferQrcodeReceive')}</span>
        <bdi className="wrap-anywhere block font-medium text-14 text-primary">
          {nickName}
          {email && ` (${email})`}
        </bdi>
        <span className="block">UID: {transferUid}</span>
        {problem && <span className="block text-danger">{t(problem)}</span>}
      </span>
    </Card>
  );
}
