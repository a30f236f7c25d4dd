import { inLanguage } from '../../../http/inLanguage';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { Refusal, type SignedInCall } from '../../../http/route';
import { editLeverage } from '../../futures/account/settings';
import { findRequestedContract } from '../../futures/contracts';
import { futuresAccountOf } from '../../futures/FuturesAccount';
import { createOrder } from '../../futures/orders/createOrder';
import { sideOf } from '../../futures/positions/Position';
import { createTargets } from '../../futures/targets/createTargets';

type Body = Record<string, unknown>;

/**
 * For each type of step: the field that holds its data, and the handler, which also serves manual
 * orders.
 */
const OPERATIONS = {
  LEVERAGE: { field: 'levelEdit', run: editLeverage },
  REDUCE: { field: 'orderCreate', run: createOrder },
  ADD: { field: 'orderCreate', run: createOrder },
  TPSL: { field: 'conditionCreate', run: createTargets },
} as const;

type Dimension = keyof typeof OPERATIONS;

interface Step {
  readonly contractId: number;
  readonly dimension: Dimension;
  readonly body: Body;
}

function listIn(body: Body, name: string): Body[] {
  const list = body[name];
  if (!Array.isArray(list)) throw badParameter(name);
  return list.map((item) => ({ ...item }));
}

function readSteps(body: Body): Step[] {
  return listIn(body, 'contracts').flatMap((contract) => {
    const contractId = integerField(contract, 'contractId');
    return listIn(contract, 'positions').flatMap((position) =>
      listIn(position, 'steps').map((step) => {
        const dimension = textField(step, 'dimension') as Dimension;
        const field = OPERATIONS[dimension]?.field;
        const stepBody = field && step[field];
        if (!stepBody || typeof stepBody !== 'object') throw badParameter('dimension');
        // Overrides the contract in the data: a step may only change the contract that it is listed
        // under.
        return { contractId, dimension, body: { ...stepBody, contractId } };
      }),
    );
  });
}

/** Sorts leverage changes first, so that orders of the same plan use the new leverage. */
const leverageFirst = (steps: readonly Step[]) => [
  ...steps.filter(({ dimension }) => dimension === 'LEVERAGE'),
  ...steps.filter(({ dimension }) => dimension !== 'LEVERAGE'),
];

function withNewLeverage(call: SignedInCall, { body }: Step): Body {
  const futuresAccount = futuresAccountOf(call.exchange, call.account);
  const side = sideOf({ opens: true, buys: body.side === 'BUY' });
  // A separate position can have a different leverage than its contract.
  const position = futuresAccount.positions.find(
    ({ id }) => String(id) === String(body.positionId),
  );
  const settings = futuresAccount.settingsOf(findRequestedContract(call.exchange, body));
  return { ...body, leverageLevel: position?.leverage ?? settings.leverage[side] };
}

/**
 * Executes the steps with the same checks as manual orders. Failed steps are reported, and don't
 * undo the others.
 */
export function executeRebalancing(call: SignedInCall) {
  const steps = readSteps(call.body);
  if (steps.length === 0) throw badParameter('contracts');
  const contractsWithNewLeverage = new Set<number>();
  const failures = leverageFirst(steps).flatMap((step) => {
    const { contractId, dimension } = step;
    const usesNewLeverage = dimension === 'ADD' && contractsWithNewLeverage.has(contractId);
    try {
      const body = usesNewLeverage ? withNewLeverage(call, step) : step.body;
      OPERATIONS[dimension].run({ ...call, body });
      if (dimension === 'LEVERAGE') contractsWithNewLeverage.add(contractId);
      return [];
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const message = inLanguage(call, error.text);
      return [{ contractId, failedDimension: dimension, message }];
    }
  });
  const hasOnlyFailures = failures.length === steps.length;
  return {
    status: failures.length === 0 ? 'SUCCESS' : hasOnlyFailures ? 'FAILED' : 'PARTIAL',
    failures,
  };
}

export function contractLeverages({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const { contractIds } = body;
  if (!Array.isArray(contractIds)) throw badParameter('contractIds');
  return contractIds.map((contractId) => {
    const { long, short } = futuresAccount.settingsOf(
      findRequestedContract(exchange, { contractId }),
    ).leverage;
    return { contractId, nowLevel: long, sellNowLevel: short };
  });
}
