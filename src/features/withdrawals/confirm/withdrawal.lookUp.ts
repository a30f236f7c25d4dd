import { fullAccountName, memoText } from '@/data/addressBook';
import { formatAmountAndCoin } from '@/data/assets/display';
import { memoRuleOf, splitNetworkName } from '@/data/networks';
import { fetchPayments, openPaymentsPage, type Payment } from '@/data/records/payments';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { isSameAmount } from '@/lib/decimal';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { shortAddress } from '@/lib/text/shortAddress';
import { shortenToLine } from '@/lib/text/shortenToLine';
import { l10nTranslate } from '@/texts';
import type { Withdrawal } from '../Withdrawal';

/**
 * Data by which a pending withdrawal is found in the exchange's records. The records contain
 * nothing else that could be compared.
 */
interface SentWithdrawal {
  readonly kind: Withdrawal['kind'];
  readonly coin: string;
  readonly amount: string;
  /** Address, or the payee's UID. Empty if the UID is unknown. */
  readonly to: string;
  readonly memo: string;
  /** Earlier app versions stored only the name. */
  readonly shown?: string | DisplayedDetails;
}

/**
 * Details for the titles of messages. If the user corrects the form and tries again, the two
 * withdrawals have different titles.
 */
interface DisplayedDetails {
  /** Network name as displayed in the form. */
  readonly network?: string;
  readonly takesMemo?: boolean;
  /**
   * UID, email address or phone number that the user entered for the payee. They may never have
   * seen the payee's UID.
   */
  readonly name?: string;
  readonly remark?: string;
}

const hasSameTarget = (payment: Payment, { kind, to, memo }: SentWithdrawal): boolean =>
  kind === 'chain'
    ? addressWithoutMemo(payment.addressTo, payment.memo) === to && payment.memo === memo
    : to === '' || payment.toUid === to;

const createLookUp = defineLookUp('withdrawal', {
  title({ kind, to, memo, shown = {}, ...amountAndCoin }: SentWithdrawal) {
    const {
      network,
      takesMemo,
      name = to,
      remark,
    }: DisplayedDetails = typeof shown === 'object' ? shown : { name: shown };
    return kind === 'chain'
      ? titleWith(
          l10nTranslate('sending_withdrawal', formatAmountAndCoin(amountAndCoin)),
          network,
          shortAddress(to),
          memoText(memo, takesMemo),
        )
      : titleWith(
          l10nTranslate('sending_payment', formatAmountAndCoin(amountAndCoin)),
          name,
          shortenToLine(remark),
        );
  },
  openRecords: ({ kind }) => openPaymentsPage('withdraw', kind),
  /** Says "submitted" for payments to users as well: the exchange reviews them, too. */
  successText: () => l10nTranslate('assets_withdrawSubmitted'),
  /** Returns the newest withdrawal first. */
  async find(withdrawal, time) {
    const { kind: channel, coin, amount } = withdrawal;
    const items = await fetchPayments({ direction: 'withdraw', channel, coin, ...time });
    return items
      .filter(({ createdAtTime }) => isCreatedWithin(time, (createdAtTime ?? 0) * SECOND))
      .filter((payment) => isSameAmount(payment.amount, amount))
      .filter((payment) => hasSameTarget(payment, withdrawal))
      .map((payment) => payment.id);
  },
});

export function withdrawalLookUp(withdrawal: Withdrawal) {
  const { kind, coin, amount } = withdrawal;
  const sharedFields = { kind, coin, amount };
  if (kind === 'chain') {
    const { address, memo, network } = withdrawal;
    const shown = {
      network: splitNetworkName(network).name,
      takesMemo: memoRuleOf(network) !== 'none',
    };
    return createLookUp({ ...sharedFields, to: address, memo, shown });
  }
  const { uid, contact, remark } = withdrawal;
  return createLookUp({
    ...sharedFields,
    to: uid,
    memo: '',
    shown: { name: fullAccountName(contact), remark },
  });
}
