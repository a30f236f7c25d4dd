/*
 * Picks one status text for an answer in progress, from the most urgent case to the most general:
 * an interruption, a plain question, a first analysis, then the analysis's own text.
 */
import { useText } from '@/texts';
import { BarLoadingIndicator } from '@/ui-kit/BarLoadingIndicator/BarLoadingIndicator';
import { ANALYSES } from '../analyses';
import type { Work } from './chatItems';

/** Displayed in place of an answer while the assistant is working on it. */
export function Thinking({ work: { analysis, isFirstAnalysis, isInterrupted } }: { work: Work }) {
  const t = useText();
  const texts = analysis && ANALYSES[analysis];
  const text = () => {
    // Comes first, so that it also replaces the texts of analyses.
    if (isInterrupted) return t('ai_recovering');
    if (!texts) return t('ai_aiThinking');
    if (isFirstAnalysis) return t('ai_aiExclusiveFirstThinking', { featureTitle: t(texts.title) });
    return t(texts.thinking);
  };
  return (
    <p role="status" className="flex items-start gap-2 py-1 text-secondary">
      <BarLoadingIndicator size={20} className="text-accent" />
      <span className="min-w-0">{text()}</span>
    </p>
  );
}
