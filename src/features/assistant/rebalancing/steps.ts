interface StepNames {
  /** The exchange's name for the step in its advice. */
  readonly type: string;
  /** The exchange's name for the step in the request and in its response. */
  readonly dimension: string;
  readonly label: string;
  /** Label of the button that carries out only this kind of step. */
  readonly onlyLabel: string;
  /** Name of the step when its outcome is displayed. */
  readonly outcomeLabel: string;
}

/** Steps that the assistant can advise for a position, in the order in which they are displayed. */
export const STEPS = {
  reducePosition: {
    type: 'REDUCE_POSITION',
    dimension: 'REDUCE',
    label: 'ai_aiStepLabelReducePosition',
    onlyLabel: 'ai_aiOnlyReducePosition',
    outcomeLabel: 'ai_aiRebalanceExecuteDimensionReduce',
  },
  reduceLeverage: {
    type: 'REDUCE_LEVERAGE',
    dimension: 'LEVERAGE',
    label: 'ai_aiStepLabelDecreaseLeverage',
    onlyLabel: 'ai_aiOnlyDecreaseLeverage',
    outcomeLabel: 'ai_aiRebalanceExecuteDimensionLeverage',
  },
  addPosition: {
    type: 'ADD_POSITION',
    dimension: 'ADD',
    label: 'ai_aiStepLabelAddPosition',
    onlyLabel: 'ai_aiOnlyAddPosition',
    outcomeLabel: 'ai_aiRebalanceExecuteDimensionAdd',
  },
  setStopLoss: {
    type: 'SET_STOPLOSS',
    dimension: 'TPSL',
    label: 'ai_aiStepLabelSetStopLoss',
    onlyLabel: 'ai_aiOnlySetStopLoss',
    outcomeLabel: 'ai_aiRebalanceExecuteDimensionStopLoss',
  },
} as const satisfies Record<string, StepNames>;

export type StepKind = keyof typeof STEPS;

export const STEP_KINDS = Object.keys(STEPS) as readonly StepKind[];
