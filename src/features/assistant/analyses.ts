import { HeartPulse, type LucideIcon, NotebookPen, Scale, SearchCheck } from 'lucide-react';
import type { Analysis } from './cards/ResultCard';

interface AnalysisTexts {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly subtitle: string;
  /** Said while it runs. */
  readonly thinking: string;
}

export const analysisTexts: Readonly<Record<Analysis, AnalysisTexts>> = {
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
};
