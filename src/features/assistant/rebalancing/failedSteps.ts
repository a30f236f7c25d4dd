import { integerOrNull, lenientList, orElse, type Reader, record, textOrEmpty } from '@/lib/read';
import type { SendableStep } from './rebalancingBody';
import { STEPS } from './steps';
import type { PlannedStep } from './usePlannedSteps';

/** Step that wasn't carried out, or whose outcome is unknown. */
export interface FailedStep {
  readonly symbol: string;
  readonly contractId: number | null;
  /** The exchange's name for the kind of step. */
  readonly dimension: string;
  /** Null if the outcome isn't known yet. */
  readonly message: string | null;
  /**
   * Whether the position has been closed or can't be identified, so that the user can't carry out
   * the step manually.
   */
  readonly isWithoutPosition?: boolean;
}

const readFailure = record({
  contractId: integerOrNull,
  failedDimension: textOrEmpty,
  message: textOrEmpty,
});

const readFields = record({
  status: textOrEmpty,
  failures: orElse(lenientList(readFailure), []),
});

export interface RebalancingResponse {
  readonly isSuccess: boolean;
  readonly failures: readonly ReturnType<typeof readFailure>[];
}

export const readRebalancingResponse: Reader<RebalancingResponse> = (value) => {
  const { status, failures } = readFields(value ?? {});
  return { isSuccess: status.toUpperCase() === 'SUCCESS', failures };
};

/**
 * Returns the steps that failed according to the exchange. A response that reports neither success
 * nor failures counts as one unnamed failure.
 */
export function failedStepsIn(
  { isSuccess, failures }: RebalancingResponse,
  steps: readonly SendableStep[],
): FailedStep[] {
  if (failures.length === 0 && !isSuccess) {
    return [{ symbol: 'Contract --', contractId: null, dimension: '', message: '' }];
  }
  const symbols = new Map(
    steps.map(({ matched: { contract } }) => [contract.record.id, contract.symbol]),
  );
  return failures.map(({ contractId, failedDimension, message }) => ({
    symbol: symbols.get(contractId ?? 0) ?? '',
    contractId,
    dimension: failedDimension,
    message,
  }));
}

/**
 * Returns the chosen steps that can't be sent, with the reasons. Leaves out unnecessary steps,
 * whose positions already meet the advice.
 */
export const unsentSteps = (steps: readonly PlannedStep[]): FailedStep[] =>
  steps.flatMap(({ step, advised, matched, values, problem, isUnnecessary }) =>
    values || isUnnecessary
      ? []
      : {
          symbol: advised.symbol,
          contractId: advised.contractId,
          dimension: STEPS[step.kind].dimension,
          message: problem ?? '',
          isWithoutPosition: matched === null,
        },
  );

/** Returns the steps that the exchange's records don't show yet, after a missing response. */
export const unconfirmedSteps = (
  steps: readonly SendableStep[],
  isExecuted: readonly boolean[],
): FailedStep[] =>
  steps.flatMap(({ matched: { contract }, values }, index) =>
    isExecuted[index]
      ? []
      : {
          symbol: contract.symbol,
          contractId: contract.record.id,
          dimension: STEPS[values.kind].dimension,
          message: null,
        },
  );
