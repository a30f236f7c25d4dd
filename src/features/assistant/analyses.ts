/*
 * Defines the analyses with their icons and texts in one table, from which the `Analysis` type and
 * the list of kinds are derived. A new entry therefore extends both, and tables typed by
 * `Analysis` elsewhere must follow.
 */
import { HeartPulse, type LucideIcon, NotebookPen, Scale, SearchCheck } from 'lucide-react';

/**
 * The strings are text keys to be translated when shown, not the texts themselves.
 */
interface AnalysisTexts {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly subtitle: string;
  /** Displayed while the analysis is running. */
  readonly thinking: string;
}

/**
 * Analyses that the assistant offers, in the order of the menu. The keys are the exchange's names.
 */
export const ANALYSES = {
  ACCOUNT_HEALTH_SCAN: {
    icon: HeartPulse,
    title: 'ai_aiFunctionMenuTitle1',
    subtitle: 'ai_aiFunctionMenuSubtitle1',
    thinking: 'ai_aiAccountHealthScanThinking',
  },
  RECOMMENDED_TRADING_PLAN_GENERATION: {
    icon: NotebookPen,
    title: 'ai_aiFunctionMenuTitle2',
    subtitle: 'ai_aiFunctionMenuSubtitle2',
    thinking: 'ai_aiTradingPlanThinking',
  },
  REBALANCING_ALGORITHM: {
    icon: Scale,
    title: 'ai_aiFunctionMenuTitle3',
    subtitle: 'ai_aiFunctionMenuSubtitle3',
    thinking: 'ai_aiRebalancingThinking',
  },
  BAD_HABIT_ANALYSIS: {
    icon: SearchCheck,
    title: 'ai_aiFunctionMenuTitle4',
    subtitle: 'ai_aiFunctionMenuSubtitle4',
    thinking: 'ai_aiBadHabitAnalysisThinking',
  },
} as const satisfies Record<string, AnalysisTexts>;

export type Analysis = keyof typeof ANALYSES;

/**
 * `Object.keys` returns plain strings, hence the cast. It keeps the order in which the entries are
 * written.
 */
export const ANALYSIS_KINDS = Object.keys(ANALYSES) as readonly Analysis[];
