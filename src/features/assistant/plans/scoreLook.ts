const GOOD = 70;
const FAIR = 50;

const LOOKS = {
  good: { tone: 'success', colour: 'text-success', grade: 'ai_aiTradingPlanHighOpportunity' },
  fair: { tone: 'warning', colour: 'text-warning', grade: 'ai_aiTradingPlanMediumOpportunity' },
  poor: { tone: 'danger', colour: 'text-danger', grade: 'ai_aiTradingPlanWatchOnlyOpportunity' },
} as const;

/** Returns how the score of a trade is displayed. `displayedScore` is limited to 0–100. */
export function scoreLook(score: number | null) {
  const value = score ?? 0;
  const look = value >= GOOD ? LOOKS.good : value >= FAIR ? LOOKS.fair : LOOKS.poor;
  return { ...look, displayedScore: Math.min(Math.max(value, 0), 100) };
}
