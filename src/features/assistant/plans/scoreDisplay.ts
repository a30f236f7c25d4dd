const GOOD = 70;
const FAIR = 50;

const SCORE_LEVELS = {
  good: { tone: 'success', colour: 'text-success', grade: 'ai_aiTradingPlanHighOpportunity' },
  fair: { tone: 'warning', colour: 'text-warning', grade: 'ai_aiTradingPlanMediumOpportunity' },
  poor: { tone: 'danger', colour: 'text-danger', grade: 'ai_aiTradingPlanWatchOnlyOpportunity' },
} as const;

/**
 * Returns the colours and the text key of the grade with which a trade's score is displayed.
 * `displayedScore` is limited to 0–100.
 */
export function scoreDisplayOf(score: number | null) {
  const value = score ?? 0;
  const level =
    value >= GOOD ? SCORE_LEVELS.good : value >= FAIR ? SCORE_LEVELS.fair : SCORE_LEVELS.poor;
  return { ...level, displayedScore: Math.min(Math.max(value, 0), 100) };
}
