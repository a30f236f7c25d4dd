/*
 * Turns the parsed result of an account scan into a card: heading, risk level and score, up to
 * three lists, and one follow-up button. Data runs one way, from the report in `content` through
 * the colour helper into the markup, and the component keeps no state of its own. `riskColoursOf`
 * grades both the total score and the share of each source, but with a separate pair of
 * thresholds. A list without entries is left out together with its heading. Control leaves the
 * card through the button, which starts another analysis.
 */
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { ScoreRing } from '@/ui-kit/Progress/ScoreRing';
import { ANALYSES } from '../analyses';
import { ActionBar } from '../cards/ActionBar';
import type { CardProps } from '../cards/ResultCard';
import { useStartAnalysis } from '../chat/useStartAnalysis';
import type { HealthReport } from './HealthReport';
import { OpportunityRow } from './OpportunityRow';
import { WarningRow } from './WarningRow';

/**
 * `tone` colours a progress bar and `colour` the text beside it. Keeping both in one entry means
 * that a bar and its number can't show different risks.
 */
const RISK_COLOURS = {
  low: { tone: 'success', colour: 'text-success' },
  middle: { tone: 'warning', colour: 'text-warning' },
  high: { tone: 'danger', colour: 'text-danger' },
  unknown: { tone: 'neutral', colour: 'text-secondary' },
} as const;

/** Values from which a risk counts as middle or high. */
interface RiskThresholds {
  readonly middle: number;
  readonly high: number;
}

/**
 * For the total score: 33 is low, 34 to 66 is middle, and 67 or more is high. `middle` also serves
 * as the lowest value used for the colour when the report has a high risk.
 */
const SCORE_THRESHOLDS: RiskThresholds = { middle: 34, high: 67 };
/** For the share of one source in the whole risk, in percent. */
const SOURCE_THRESHOLDS: RiskThresholds = { middle: 20, high: 50 };

/**
 * Both limits are inclusive, and `high` is tested first, so `middle` must stay below `high` or the
 * middle range would disappear. With the limits 20 and 50, a value of 50 gives high, 20 gives
 * middle and 19 gives low.
 */
function riskColoursOf(value: number | null, { middle, high }: RiskThresholds) {
  // Has to come before the comparisons: null compares like 0, so a missing value would otherwise
  // be coloured as a low risk.
  if (value === null) return RISK_COLOURS.unknown;
  return RISK_COLOURS[value >= high ? 'high' : value >= middle ? 'middle' : 'low'];
}

/** The translated text starts with a comma, which is removed if there is no greeting before it. */
const completedText = (greeting: string, t: (key: string) => string) =>
  greeting + t('ai_aiAccountScanCompleted').replace(greeting ? '' : /^[,，،]\s*/, '');

/** Shows how safe the account is, with a button for the most useful next analysis. */
export function HealthCard({ card, content: report }: CardProps<HealthReport>) {
  const t = useText();
  // A hook must run on each render, so the function is obtained here and called only when the
  // button is pressed.
  const startAnalysis = useStartAnalysis({ isNextStep: true });
  // `score` may be null. The card then shows `--` and a ring at 0, in the neutral colour. If
  // `hasHighRisk` is set as well, the null counts as 0, is raised to 34 and gets the warning
  // colour. A score of 80 keeps its danger colour in either case.
  const { greeting, score, level, sources, warnings, opportunities, hasHighRisk } = report;
  // With a high risk, the score is at least coloured as a warning, even if it is low.
  const { colour } = riskColoursOf(
    hasHighRisk ? Math.max(score ?? 0, SCORE_THRESHOLDS.middle) : score,
    SCORE_THRESHOLDS,
  );
  // Depends on the sources alone, not on `hasHighRisk`: a report that names sources leads to
  // rebalancing even when their list is hidden because the risk isn't high.
  const nextAnalysis =
    sources.length > 0 ? 'REBALANCING_ALGORITHM' : 'RECOMMENDED_TRADING_PLAN_GENERATION';
  return (
    <div className="space-y-4">
      <h3 className="font-bold text-16">{completedText(greeting, t)}</h3>
      <div className="flex items-center justify-between gap-3">
        <div className="min-w-0">
          <p className="text-12 text-secondary">{t('ai_aiAccountScanRiskScore')}</p>
          <p className={`font-bold text-18 ${colour}`}>{level || '--'}</p>
        </div>
        <ScoreRing label={t('ai_aiAccountScanRiskScore')} score={score ?? 0} className={colour}>
          <b className={colour}>{score ?? '--'}</b>
        </ScoreRing>
      </div>
      {hasHighRisk && sources.length > 0 && (
        <Section title={t('ai_aiAccountScanRiskSourceTitle')}>
          <ul className="space-y-3">
            {sources.map(({ source, share }) => {
              // A share is graded more strictly than the score: 50 is already high here, but only
              // middle as a score. A null share gives a neutral `--` above an empty bar.
              const colours = riskColoursOf(share, SOURCE_THRESHOLDS);
              return (
                <li key={source} className="space-y-1.5 text-14">
                  <div className="flex justify-between gap-2">
                    <span className="line-clamp-4 min-w-0">{source}</span>
                    <b className={colours.colour}>{share === null ? '--' : `${share}%`}</b>
                  </div>
                  <ProgressBar
                    value={(share ?? 0) / 100}
                    tone={colours.tone}
                    className="h-1 w-full"
                  />
                </li>
              );
            })}
          </ul>
        </Section>
      )}
      {warnings.length > 0 && (
        <Section title={t('ai_aiAccountScanLiquidationRiskTitle')}>
          <ul className="divide-y rounded-lg bg-fill px-3 *:py-3">
            {warnings.map((warning) => (
              <WarningRow key={`${warning.symbol} ${warning.liquidationPrice}`} warning={warning} />
            ))}
          </ul>
        </Section>
      )}
      {opportunities.length > 0 && (
        <Section title={t('ai_aiAccountScanOpportunityListTitle')}>
          <ul className="divide-y rounded-lg bg-fill px-3 *:py-3">
            {opportunities.map((opportunity) => (
              <OpportunityRow key={opportunity.symbol} opportunity={opportunity} />
            ))}
          </ul>
        </Section>
      )}
      <LabelledValue
        label={t('ai_aiAccountScanHasHighRiskLabel')}
        value={t(hasHighRisk ? 'ai_aiAccountScanYes' : 'ai_aiAccountScanNo')}
        valueClassName={hasHighRisk ? 'text-danger' : 'text-success'}
      />
      <ActionBar
        cardKey={card.key}
        writtenAt={card.writtenAt}
        actions={[
          {
            id: `follow-up-${nextAnalysis}`,
            label: t(ANALYSES[nextAnalysis].title),
            run: () => startAnalysis(nextAnalysis),
          },
        ]}
      />
    </div>
  );
}

interface SectionProps {
  readonly title: string;
  readonly children: ReactNode;
}

/**
 * Draws its heading even if `children` is empty, so callers check that there are entries first.
 */
const Section = ({ title, children }: SectionProps) => (
  <section className="space-y-2">
    <h4 className="flex items-center gap-1.5 font-semibold text-14">
      <span className="size-2 rounded-full bg-accent" />
      {title}
    </h4>
    {children}
  </section>
);
