import { integerOrNull, lenientList, orElse, type Reader, record, textOrEmpty } from '@/lib/read';
import type { SentStep } from './request';
import { STEPS } from './steps';
import type { PlannedStep } from './usePlannedSteps';

/** A step that hasn't been carried out, or of which nobody knows. */
export interface Failure {
  readonly symbol: string;
  readonly contractId: number | null;
  /** As the exchange names the kind of step. */
  readonly dimension: string;
  /** Null where it isn't known yet what has come of it. */
  readonly message: string | null;
  /** Its position has ended, or can't be named: there is nothing for the user to do about it. */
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

export const readAnswer: Reader<Answer> = (value) => {
  const { status, failures } = readFields(value ?? {});
  return { isSuccess: status.toUpperCase() === 'SUCCESS', failures };
};

/** What the exchange says wasn't done. An answer that says neither yes nor what failed is a failure too. */
export function failuresIn({ isSuccess, failures }: Answer, steps: readonly SentStep[]): Failure[] {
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

/** What was chosen and didn't leave, with the reason; not what is so already. */
export const notSent = (steps: readonly PlannedStep[]): Failure[] =>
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

/** After a lost answer: what hasn't been found yet. */
export const unseen = (steps: readonly SentStep[], seen: readonly boolean[]): Failure[] =>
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
