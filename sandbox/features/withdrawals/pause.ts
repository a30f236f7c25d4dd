import { isWithdrawalLocked, WITHDRAWAL_LOCK_MS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { Refusal } from '../../http/route';
import { defineAccountState } from '../state';

/** Security settings. After a change of one, withdrawals pause in case the account was stolen. */
export type ChangedSecuritySetting = 'password' | 'email' | 'phone' | 'authenticator';

const NAMES: Readonly<Record<ChangedSecuritySetting, ServerText>> = {
  password: { en: 'login password', zh: '登录密码' },
  email: { en: 'email address', zh: '邮箱' },
  phone: { en: 'phone verification', zh: '手机验证' },
  authenticator: { en: 'authenticator', zh: '身份验证器' },
};

const pauseOf = defineAccountState('withdrawal pause', () => ({
  changedAt: null as number | null,
  changedSetting: 'password' as ChangedSecuritySetting,
}));

/** Stops all withdrawals and payments of the account for a day. */
export function pauseWithdrawals(
  exchange: Exchange,
  account: Account,
  changedSetting: ChangedSecuritySetting,
) {
  Object.assign(pauseOf(exchange, account), { changedAt: exchange.now(), changedSetting });
}

/** Throws while withdrawals are paused. The message says why, and until when. */
export function checkWithdrawalsNotPaused(exchange: Exchange, account: Account) {
  const { changedAt, changedSetting } = pauseOf(exchange, account);
  if (changedAt === null || !isWithdrawalLocked(changedAt, exchange.now())) return;
  const end = new Date(changedAt + WITHDRAWAL_LOCK_MS).toISOString().slice(0, 16).replace('T', ' ');
  const { en, zh } = NAMES[changedSetting];
  throw new Refusal('101169', {
    en: `Your ${en} has changed. For your safety nothing can be withdrawn until ${end} (UTC)`,
    zh: `您的${zh}已变更。为保障资产安全，${end}（UTC）前暂停提币`,
  });
}
