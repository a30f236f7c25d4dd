import { isPaused, WITHDRAWAL_DAY } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { Refusal } from '../../http/route';
import { accountState } from '../state';

/** What has been changed: whoever has stolen an account does that first. */
export type ChangedProof = 'password' | 'email' | 'phone' | 'authenticator';

const NAMES: Readonly<Record<ChangedProof, ServerText>> = {
  password: { en: 'login password', zh: '登录密码' },
  email: { en: 'email address', zh: '邮箱' },
  phone: { en: 'phone verification', zh: '手机验证' },
  authenticator: { en: 'authenticator', zh: '身份验证器' },
};

const pauseOf = accountState('withdrawal pause', () => ({
  changedAt: null as number | null,
  proof: 'password' as ChangedProof,
}));

/** Nothing leaves the account for a day from now on. */
export function pauseWithdrawals(exchange: Exchange, account: Account, proof: ChangedProof) {
  Object.assign(pauseOf(exchange, account), { changedAt: exchange.now(), proof });
}

/** Refuses, with the reason and the end, while nothing may leave the account. */
export function checkPause(exchange: Exchange, account: Account) {
  const { changedAt, proof } = pauseOf(exchange, account);
  if (changedAt === null || !isPaused(changedAt, exchange.now())) return;
  const end = new Date(changedAt + WITHDRAWAL_DAY).toISOString().slice(0, 16).replace('T', ' ');
  const { en, zh } = NAMES[proof];
  throw new Refusal('101169', {
    en: `Your ${en} has changed. For your safety nothing can be withdrawn until ${end} (UTC)`,
    zh: `您的${zh}已变更。为保障资产安全，${end}（UTC）前暂停提币`,
  });
}
