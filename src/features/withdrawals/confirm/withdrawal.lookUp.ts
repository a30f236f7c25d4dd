import { memoText, namedPayee } from '@/data/addressBook';
import { shownSum } from '@/data/assets/display';
import { memoRuleOf, networkName } from '@/data/networks';
import { fetchPayments, openPayments, type Payment } from '@/data/records/payments';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { isSameAmount } from '@/lib/decimal';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { briefly } from '@/lib/text/briefly';
import { shortAddress } from '@/lib/text/shortAddress';
import { l10nTranslate } from '@/texts';
import type { Withdrawal } from '../Withdrawal';

/** Whatever else was chosen: records tell no more than this. */
interface Sent {
  readonly kind: Withdrawal['kind'];
  readonly coin: string;
  readonly amount: string;
  /** An address, or the uid of another user, if it is known. */
  readonly to: string;
  readonly memo: string;
  /** An earlier version has written down the name only. */
  readonly shown?: string | Shown;
}

/** What else may be corrected before the next try. */
interface Shown {
  /** As the form calls it. */
  readonly network?: string;
  readonly takesMemo?: boolean;
  /** How the user has named the other one, whose uid he may never have seen. */
  readonly name?: string;
  readonly remark?: string;
}

const goesTo = (payment: Payment, { kind, to, memo }: Sent): boolean =>
  kind === 'chain'
    ? addressWithoutMemo(payment.addressTo, payment.memo) === to && payment.memo === memo
    : to === '' || payment.toUid === to;

const findSent = lookUp('withdrawal', {
  title({ kind, to, memo, shown = {}, ...sum }: Sent) {
    const {
      network,
      takesMemo,
      name = to,
      remark,
    }: Shown = typeof shown === 'object' ? shown : { name: shown };
    return kind === 'chain'
      ? titleWith(
          l10nTranslate('sending_withdrawal', shownSum(sum)),
          network,
          shortAddress(to),
          memoText(memo, takesMemo),
        )
      : titleWith(l10nTranslate('sending_payment', shownSum(sum)), name, briefly(remark));
  },
  openRecords: ({ kind }) => openPayments('withdraw', kind),
  /** Payments to users are reviewed too. */
  placed: () => l10nTranslate('assets_withdrawSubmitted'),
  /** The latest first. */
  async find(sent, time) {
    const { kind: channel, coin, amount } = sent;
    const items = await fetchPayments({ way: 'withdraw', channel, coin, ...time });
    return items
      .filter(({ createdAtTime }) => isMadeIn(time, (createdAtTime ?? 0) * SECOND))
      .filter((payment) => isSameAmount(payment.amount, amount))
      .filter((payment) => goesTo(payment, sent))
      .map((payment) => payment.id);
  },
});

export function findWithdrawal(withdrawal: Withdrawal) {
  const { kind, coin, amount } = withdrawal;
  const sum = { kind, coin, amount };
  if (kind === 'chain') {
    const { address, memo, network } = withdrawal;
    const shown = {
      network: networkName(network).name,
      takesMemo: memoRuleOf(network) !== 'none',
    };
    return findSent({ ...sum, to: address, memo, shown });
  }
  const { uid, contact, remark } = withdrawal;
  return findSent({ ...sum, to: uid, memo: '', shown: { name: namedPayee(contact), remark } });
}
