import { createHash } from 'node:crypto';
import { SECOND } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, decimalField, optionalText, textField } from '../../http/readBody';
import { ZERO } from '../../ledger/sumOf';
import { addInboxMessage } from '../messages/messages';
import { findCoin, findOpenNetworks } from '../networks/findOpenNetworks';
import type { FundDetails } from '../records/fundDetails';
import { defineAccountState } from '../state';
import { depositAddressOf } from './addresses';

export interface Deposit {
  readonly id: number;
  readonly time: number;
  readonly coin: string;
  readonly amount: Decimal;
  readonly network: string;
  readonly address: string;
  readonly memo: string;
  readonly requiredConfirmations: number;
  /** Reason why the deposit is never credited; null for valid deposits. */
  readonly fault: keyof typeof FAULTS | null;
  confirmations: number;
  creditedAt: number | null;
}

const FAULTS = {
  tooSmall: { en: 'Below the least amount, not credited', zh: '低于最小充币数量，未入账' },
  noMemo: { en: 'Sent without its memo, not credited', zh: '缺少正确的标签(Memo)，未入账' },
} as const satisfies Record<string, ServerText>;

/** Status of deposits that are never credited. The others have 0 (confirming) or 1 (credited). */
const NOT_CREDITED = 2;

const depositsOf = defineAccountState('deposits', () => [] as Deposit[]);

const referenceOf = ({ id }: Deposit) => `deposit ${id}`;

/**
 * Starts a deposit over a blockchain network: `{ "email": "demo@tembix.test", "coin": "USDT",
 * "network": "TRC20", "amount": "25" }`. Uses the correct memo unless `memo` is given. The returned
 * deposit is updated as confirmations arrive.
 */
export function beginDeposit(exchange: Exchange, body: Record<string, unknown>): Deposit {
  const account = exchange.accounts.findByEmail(textField(body, 'email'));
  const coin = findCoin(exchange, textField(body, 'coin'));
  if (!account) throw badParameter('email');
  if (!coin) throw badParameter('coin');
  const name = optionalText(body, 'network');
  const networks = findOpenNetworks(exchange, 'deposit', coin);
  const network = name
    ? networks.find((candidate) => candidate.mainChainName === name)
    : networks[0];
  if (!network) throw badParameter('network');

  const target = depositAddressOf(account, network);
  const memo = typeof body.memo === 'string' ? body.memo : target.memo;
  const amount = decimalField(body, 'amount');
  const deposits = depositsOf(exchange, account);
  const deposit: Deposit = {
    id: 700_001 + deposits.length,
    time: exchange.now(),
    coin: coin.name,
    amount,
    network: network.mainChainName,
    address: target.address,
    memo,
    requiredConfirmations: Number(network.depositConfirm),
    fault: memo !== target.memo ? 'noMemo' : amount.lt(network.depositMin) ? 'tooSmall' : null,
    confirmations: 0,
    creditedAt: null,
  };
  deposits.push(deposit);
  return deposit;
}

/** Adds one confirmation per second, and credits deposits that have enough confirmations. */
export function confirmDeposits(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const deposit of depositsOf(exchange, account)) {
      const seconds = Math.floor((exchange.now() - deposit.time) / SECOND);
      deposit.confirmations = Math.min(seconds, deposit.requiredConfirmations);
      const isReady =
        seconds >= deposit.requiredConfirmations && !deposit.fault && deposit.creditedAt === null;
      if (isReady) credit(exchange, account, deposit);
    }
  }
}

function credit(exchange: Exchange, account: Account, deposit: Deposit) {
  const { coin, amount } = deposit;
  const reference = referenceOf(deposit);
  exchange.ledger.move({
    account,
    wallet: 'spot',
    coin,
    amount,
    kind: 'deposit',
    isExcludedFromProfit: true,
    reference,
  });
  deposit.creditedAt = exchange.now();
  addInboxMessage(exchange, account, 'funds', {
    en: `<p>Your deposit of ${amount} ${coin} has arrived.</p>`,
    zh: `<p>您充值的 ${amount} ${coin} 已到账。</p>`,
  });
}

/** Returns the deposits that will still be credited. */
export const pendingDeposits = (exchange: Exchange, account: Account) =>
  depositsOf(exchange, account).filter(({ creditedAt, fault }) => creditedAt === null && !fault);

function stateOf({ creditedAt, fault, confirmations, requiredConfirmations }: Deposit): number {
  if (creditedAt !== null) return 1;
  return fault && confirmations >= requiredConfirmations ? NOT_CREDITED : 0;
}

/** Returns all deposits for the fund records. */
export const depositDetails = (exchange: Exchange, account: Account): readonly FundDetails[] =>
  depositsOf(exchange, account).map((deposit) => ({
    reference: referenceOf(deposit),
    id: deposit.id,
    recordType: 'DEPOSIT',
    time: deposit.time,
    coin: deposit.coin,
    amount: deposit.amount,
    fee: ZERO,
    state: stateOf(deposit),
    ...(stateOf(deposit) === NOT_CREDITED && deposit.fault && { stateName: FAULTS[deposit.fault] }),
    fields: {
      addressTo: deposit.memo ? `${deposit.address}_${deposit.memo}` : deposit.address,
      memo: deposit.memo,
      txid: createHash('sha256').update(`${account.uid} ${deposit.id}`).digest('hex'),
      displayChainName: deposit.network,
      confirmations: deposit.confirmations,
      confirmDesc: `${deposit.confirmations}/${deposit.requiredConfirmations}`,
      walletTimestamp: deposit.creditedAt ?? -1,
    },
  }));
