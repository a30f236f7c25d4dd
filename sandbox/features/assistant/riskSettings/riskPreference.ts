import type { Decimal } from '@/lib/decimal';
import { toDecimalOrZero } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { badParameter, decimalField, integerField } from '../../../http/readBody';
import type { SignedInCall } from '../../../http/route';
import { accountState } from '../../state';

interface RiskMode {
  readonly riskMode: number;
  /** Parts of the futures account that one trade may lose. */
  readonly singleRisk: number;
  readonly singleRiskLow: number;
  readonly singleRiskHigh: number;
  /** 0 for none. */
  readonly leverageLimit: number;
  readonly dailyLossThreshold: number;
  readonly aiIntercept: number;
}

const mode = (
  riskMode: number,
  [singleRiskLow, singleRisk, singleRiskHigh]: readonly [number, number, number],
  others: Pick<RiskMode, 'leverageLimit' | 'dailyLossThreshold' | 'aiIntercept'>,
): RiskMode => ({ riskMode, singleRisk, singleRiskLow, singleRiskHigh, ...others });

/** Moderate, careful and bold: the first one is what everybody begins with. */
const MODES = [
  mode(1, [0.01, 0.02, 0.03], { leverageLimit: 20, dailyLossThreshold: 0.06, aiIntercept: 1 }),
  mode(2, [0.005, 0.01, 0.02], { leverageLimit: 5, dailyLossThreshold: 0.03, aiIntercept: 1 }),
  mode(3, [0.01, 0.03, 0.05], { leverageLimit: 0, dailyLossThreshold: 0.1, aiIntercept: 0 }),
] as const;

interface Preference {
  readonly riskMode: number;
  readonly singleRisk: number;
  readonly leverageLimit: number;
  readonly dailyLossThreshold: number;
}

const stateOf = accountState('assistant risk', () => ({
  preference: null as Preference | null,
  /** Whether the assistant warns of habits. */
  badHabitMode: 1,
}));

export const riskModes = () =>
  MODES.map((one, index) => ({ id: index + 1, ...one, default: index === 0 }));

function checkOwner(account: Account, uid: number) {
  if (String(uid) !== account.uid) throw badParameter('uid');
}

export function riskPreference({ exchange, account, query }: SignedInCall) {
  checkOwner(account, integerField(query, 'uid'));
  const { preference, badHabitMode } = stateOf(exchange, account);
  const id = Number(account.uid);
  return { id, uid: id, ...preference, badHabitMode };
}

export function saveRiskPreference({ exchange, account, body }: SignedInCall) {
  checkOwner(account, integerField(body, 'uid'));
  const riskMode = integerField(body, 'riskMode');
  const chosen = MODES.find((one) => one.riskMode === riskMode);
  if (!chosen) throw badParameter('riskMode');
  const singleRisk = decimalField(body, 'singleRisk').toNumber();
  if (singleRisk < chosen.singleRiskLow || singleRisk > chosen.singleRiskHigh) {
    throw badParameter('singleRisk');
  }
  const { leverageLimit, dailyLossThreshold } = chosen;
  if (integerField(body, 'leverageLimit') !== leverageLimit) throw badParameter('leverageLimit');
  const badHabitMode = integerField(body, 'badHabitMode');
  const preference = { riskMode, singleRisk, leverageLimit, dailyLossThreshold };
  Object.assign(stateOf(exchange, account), { preference, badHabitMode });
}

/** What the user's plans keep to. */
export function riskOf(
  exchange: Exchange,
  account: Account,
): { readonly risk: Decimal; readonly leverageLimit: number } {
  const { singleRisk, leverageLimit } = stateOf(exchange, account).preference ?? MODES[0];
  return { risk: toDecimalOrZero(singleRisk), leverageLimit };
}
