interface StepNames {
  /** In the advice. */
  readonly type: string;
  /** In what is sent, and in the answer to it. */
  readonly dimension: string;
  readonly label: string;
  /** For a button that carries out this kind of step alone. */
  readonly alone: string;
  /** For what has come of it. */
  readonly outcome: string;
}

/** What the assistant can advise to do with a position, in the order in which it is shown. */
export const STEPS = {
  reducePosition: {
    type: 'REDUCE_POSITION',
    dimension: 'REDUCE',
    label: 'ai_aiStepLabelReducePosition',
    alone: 'ai_aiOnlyReducePosition',
    outcome: 'ai_aiRebalanceExecuteDimensionReduce',
  },
  reduceLeverage: {
    type: 'REDUCE_LEVERAGE',
    dimension: 'LEVERAGE',
    label: 'ai_aiStepLabelDecreaseLeverage',
    alone: 'ai_aiOnlyDecreaseLeverage',
    outcome: 'ai_aiRebalanceExecuteDimensionLeverage',
  },
  addPosition: {
    type: 'ADD_POSITION',
    dimension: 'ADD',
    label: 'ai_aiStepLabelAddPosition',
    alone: 'ai_aiOnlyAddPosition',
    outcome: 'ai_aiRebalanceExecuteDimensionAdd',
  },
  setStopLoss: {
    type: 'SET_STOPLOSS',
    dimension: 'TPSL',
    label: 'ai_aiStepLabelSetStopLoss',
    alone: 'ai_aiOnlySetStopLoss',
    outcome: 'ai_aiRebalanceExecuteDimensionStopLoss',
  },
} as const satisfies Record<string, StepNames>;

export type StepKind = keyof typeof STEPS;

export const STEP_KINDS = Object.keys(STEPS) as readonly StepKind[];
