import { isWithdrawalLocked, WITHDRAWAL_LOCK_MS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { Refusal } from '../../http/route';
import { defineAccountState } from '../state';

/** Settings whose change locks withdrawals, in case somebody else has taken over the account. */
export type ChangedSecuritySetting = 'password' | 'email' | 'phone' | 'authenticator';

const NAMES: Readonly<Record<ChangedSecuritySetting, ServerText>> = {
  password: { en: 'login password', zh: '登录密码' },
  email: { en: 'email address', zh: '邮箱' },
  phone: { en: 'phone verification', zh: '手机验证' },
  authenticator: { en: 'authenticator', zh: '身份验证器' },
};

const lockOf = defineAccountState('withdrawal lock', () => ({
  changedAt: null as number | null,
  changedSetting: 'password' as ChangedSecuritySetting,
}));

/** Locks all withdrawals and payments of the account for a day. */
export function lockWithdrawals(
  exchange: Exchange,
  account: Account,
  changedSetting: ChangedSecuritySetting,
) {
  Object.assign(lockOf(exchange, account), { changedAt: exchange.now(), changedSetting });
}

/** Throws while withdrawals are locked. The message says why, and until when. */
export function checkWithdrawalsNotLocked(exchange: Exchange, account: Account) {
  const { changedAt, changedSetting } = lockOf(exchange, account);
  if (changedAt === null || !isWithdrawalLocked(changedAt, exchange.now())) return;
  const end = new Date(changedAt + WITHDRAWAL_LOCK_MS).toISOString().slice(0, 16).replace('T', ' ');
  const { en, zh } = NAMES[changedSetting];
  throw new Refusal('101169', {
    en: `Your ${en} has changed. For your safety nothing can be withdrawn until ${end} (UTC)`,
    zh: `您的${zh}已变更。为保障资产安全，${end}（UTC）前暂停提币`,
  });
}
