import type { Decimal } from '@/lib/decimal';
import { toDecimalOrZero } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { badParameter, decimalField, integerField } from '../../../http/readBody';
import type { SignedInCall } from '../../../http/route';
import { defineAccountState } from '../../state';

interface RiskMode {
  readonly riskMode: number;
  /** Default, minimum and maximum share of the futures account that a single trade may lose. */
  readonly singleRisk: number;
  readonly singleRiskLow: number;
  readonly singleRiskHigh: number;
  /** 0 for no limit. */
  readonly leverageLimit: number;
  readonly dailyLossThreshold: number;
  readonly aiIntercept: number;
}

const createRiskMode = (
  riskMode: number,
  [singleRiskLow, singleRisk, singleRiskHigh]: readonly [number, number, number],
  others: Pick<RiskMode, 'leverageLimit' | 'dailyLossThreshold' | 'aiIntercept'>,
): RiskMode => ({ riskMode, singleRisk, singleRiskLow, singleRiskHigh, ...others });

/** Recommended, conservative and aggressive. New users start with the first one. */
const MODES = [
  createRiskMode(1, [0.01, 0.02, 0.03], {
    leverageLimit: 20,
    dailyLossThreshold: 0.06,
    aiIntercept: 1,
  }),
  createRiskMode(2, [0.005, 0.01, 0.02], {
    leverageLimit: 5,
    dailyLossThreshold: 0.03,
    aiIntercept: 1,
  }),
  createRiskMode(3, [0.01, 0.03, 0.05], {
    leverageLimit: 0,
    dailyLossThreshold: 0.1,
    aiIntercept: 0,
  }),
] as const;

interface Preference {
  readonly riskMode: number;
  readonly singleRisk: number;
  readonly leverageLimit: number;
  readonly dailyLossThreshold: number;
}

const stateOf = defineAccountState('assistant risk', () => ({
  preference: null as Preference | null,
  /** 1 if the assistant warns about bad trading habits, 0 otherwise. */
  badHabitMode: 1,
}));

export const riskModes = () =>
  MODES.map((mode, index) => ({ id: index + 1, ...mode, default: index === 0 }));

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
  const selectedMode = MODES.find((mode) => mode.riskMode === riskMode);
  if (!selectedMode) throw badParameter('riskMode');
  const singleRisk = decimalField(body, 'singleRisk').toNumber();
  if (singleRisk < selectedMode.singleRiskLow || singleRisk > selectedMode.singleRiskHigh) {
    throw badParameter('singleRisk');
  }
  const { leverageLimit, dailyLossThreshold } = selectedMode;
  if (integerField(body, 'leverageLimit') !== leverageLimit) throw badParameter('leverageLimit');
  const badHabitMode = integerField(body, 'badHabitMode');
  const preference = { riskMode, singleRisk, leverageLimit, dailyLossThreshold };
  Object.assign(stateOf(exchange, account), { preference, badHabitMode });
}

/** Returns the limits for the user's trading plans. */
export function riskLimitsOf(
  exchange: Exchange,
  account: Account,
): { readonly risk: Decimal; readonly leverageLimit: number } {
  const { singleRisk, leverageLimit } = stateOf(exchange, account).preference ?? MODES[0];
  return { risk: toDecimalOrZero(singleRisk), leverageLimit };
}
