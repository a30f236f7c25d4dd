import { integerOrNull, lenientList, orElse, type Reader, record, textOrEmpty } from '@/lib/read';
import type { SendableStep } from './request';
import { STEPS } from './steps';
import type { PlannedStep } from './usePlannedSteps';

/** Step that wasn't carried out, or whose outcome is unknown. */
export interface Failure {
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

export interface Answer {
  readonly isSuccess: boolean;
  readonly failures: readonly ReturnType<typeof readFailure>[];
}

export const readRebalancingResponse: Reader<Answer> = (value) => {
  const { status, failures } = readFields(value ?? {});
  return { isSuccess: status.toUpperCase() === 'SUCCESS', failures };
};

/**
 * Returns the steps that failed according to the exchange. A response that reports neither success
 * nor failures counts as one unnamed failure.
 */
export function failuresIn(
  { isSuccess, failures }: Answer,
  steps: readonly SendableStep[],
): Failure[] {
  if (failures.length === 0 && !isSuccess) {
    return [{ symbol: 'Contract --', contractId: null, dimension: '', message: '' }];
  }
  const symbols = new Map(
    steps.map(({ held: { contract } }) => [contract.record.id, contract.symbol]),
  );
  return failures.map(({ contractId, failedDimension, message }) => ({
    symbol: symbols.get(contractId ?? 0) ?? '',
    contractId,
    dimension: failedDimension,
    message,
  }));
}

/**
 * Returns the chosen steps that weren't sent, with the reasons. Leaves out steps whose target was
 * already met.
 */
export const unsentSteps = (steps: readonly PlannedStep[]): Failure[] =>
  steps.flatMap(({ step, advised, held, outgoing, problem, isSo }) =>
    outgoing || isSo
      ? []
      : {
          symbol: advised.symbol,
          contractId: advised.contractId,
          dimension: STEPS[step.kind].dimension,
          message: problem ?? '',
          isWithoutPosition: held === null,
        },
  );

/** Returns the steps that the exchange's records don't show yet, after a missing response. */
export const unconfirmedSteps = (
  steps: readonly SendableStep[],
  seen: readonly boolean[],
): Failure[] =>
  steps.flatMap(({ held: { contract }, outgoing }, place) =>
    seen[place]
      ? []
      : {
          symbol: contract.symbol,
          contractId: contract.record.id,
          dimension: STEPS[outgoing.kind].dimension,
          message: null,
        },
  );
