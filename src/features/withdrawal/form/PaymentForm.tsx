/*
 * Collects what a transfer to another user needs and hands it to the confirmation screen; nothing
 * is sent from here. Balance, costs and precision become the terms, from which `useSum` derives
 * the arriving amount and any problem with it. The payee comes from a scanned code, the address
 * book or typing, and in each case passes through the state of `useContact`. Only when payee and
 * sum are both settled does the footer get a handler for sending.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type KnownPayee, namedPayee } from '@/data/addressBook';
import { useCoinBalance } from '@/data/balances';
import { useCoin } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { withdrawalCostsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { untilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Card } from '@/ui-kit/Card/Card';
import { TextField } from '@/ui-kit/TextField/TextField';
import { ContactField, useContact } from '@/views/addressBook';
import { SENDING } from '../confirm/sendWithdrawal';
import { choosePayee } from '../picker/choosePayee';
import { CoinSelect } from './CoinSelect';
import { FormFrame } from './FormFrame';
import { SumFields } from './SumFields';
import { SumFooter } from './SumFooter';
import { paymentTerms } from './terms';
import { useSum } from './useSum';

const REMARK_LENGTH = 30;
const OPEN = 1;

/**
 * Balance, coin and costs load separately, so the terms are computed anew as each arrives; until
 * then `paymentTerms` gets undefined for what is missing.
 */
function usePaymentTerms(coin: string) {
  const balance = useCoinBalance(coin);
  const precision = useCoin(coin)?.showPrecision;
  const { data: costs } = useQuery({ ...withdrawalCostsQuery(coin), ...untilLoaded });
  return paymentTerms(balance, { costs, precision });
}

/** Read from a receiving code: that is who is paid, and nobody else. */
export interface ScannedPayee {
  readonly transferUid: string;
  readonly nickName: string;
  readonly email: string;
  readonly avatarUrl: string;
}

interface PaymentFormProps {
  coin: string;
  onCoin: (coin: string) => void;
  /**
   * Null lets the user enter or choose the payee; otherwise a fixed card takes the place of the
   * contact field.
   */
  scanned: ScannedPayee | null;
}

/** Sends a coin to another user. */
export function PaymentForm({ coin, onCoin, scanned }: PaymentFormProps) {
  const t = useText();
  const state = useContact(
    scanned ? { kind: 'uid', account: scanned.transferUid, dialCode: '' } : undefined,
  );
  const [chosen, setChosen] = useState<KnownPayee | null>(null);
  const [remark, setRemark] = useState('');
  const sum = useSum(coin, usePaymentTerms(coin));
  const isSending = useIsSending(SENDING);
  const balance = useCoinBalance(coin);
  // While the balance is still unknown this is false, so the coin field shows no error before
  // there is an answer.
  const stays = balance !== undefined && balance.innerTransferOpen !== OPEN;

  const { contact, payee } = state;
  const { arriving, problem, terms } = sum;
  /** Whoever is typed over isn't the one who was chosen. */
  const isChosen =
    chosen !== null &&
    chosen.kind === contact.kind &&
    namedPayee(chosen) === namedPayee(contact) &&
    chosen.uid === payee?.uid;

  // The choice is kept twice: in `state` as the contact to look up, and in `chosen` to compare
  // with later edits. Leaving the picker without a choice changes neither.
  async function openAddressBook() {
    const known = await choosePayee();
    if (!known) return;
    setChosen(known);
    state.choose(known);
  }
  // `problem` is undefined while the sum can't be judged yet, so only a strict null lets the user
  // go on. With an empty field, `arriving` is null and `problem` undefined, and both block.
  const canGoOn = payee && !stays && arriving && terms.fee && problem === null;
  async function goOn() {
    if (!canGoOn) return;
    // `amount` is what arrives, with the fee passed separately. `isTrusted` counts only while the
    // contact still matches the chosen entry, including its uid; typing another account drops it.
    const isInDoubt = await push('/dwWithdrawInnerConfirmScreen', {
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
        isTrusted: isChosen && chosen.isTrusted,
      },
    });
    // Emptying the amount makes `canGoOn` fail, so the same payment can't be repeated without
    // typing a sum again.
    if (isInDoubt) sum.type('');
  }

  return (
    <FormFrame
      footer={
        <SumFooter coin={coin} sum={sum} isBusy={isSending} onSend={canGoOn ? goOn : undefined} />
      }
    >
      <CoinSelect
        coin={coin}
        onChange={onCoin}
        error={stays ? t('assets_transferUnsupported') : undefined}
      />
      {scanned ? (
        <ScannedCard payee={scanned} problem={state.problem} />
      ) : (
        <ContactField state={state} onAddressBook={openAddressBook} />
      )}
      <SumFields coin={coin} sum={sum} />
      <TextField
        label={t('assets_dwRemark')}
        placeholder={t('assets_dwRemarkHint')}
        value={remark}
        onChange={setRemark}
        maxLength={REMARK_LENGTH}
        counter
      />
    </FormFrame>
  );
}

/**
 * Shows the payee as read from the code, without a way to edit it; `problem` is a text key from
 * the contact lookup and is translated here.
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
