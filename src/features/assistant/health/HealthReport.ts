/*
 * Converts the raw scan result into the `HealthReport` that the card displays. `readHealthReport`
 * first reads the fields under their received names, passing each list through the reader for its
 * entries, and then renames them. Components therefore depend only on the types declared here, and
 * a renamed field in the response affects only the readers.
 */
import { readAmount, readDecimal, readSide, readWholePercent } from '@/lib/assistant';
import type { NullableDecimal, Side } from '@/lib/futures';
import {
  flagOrFalse,
  lenientList,
  optional,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';

interface RiskSource {
  readonly source: string;
  /** In percent. */
  readonly share: number | null;
}

export interface LiquidationWarning {
  readonly symbol: string;
  readonly liquidationPrice: NullableDecimal;
  readonly currentPrice: NullableDecimal;
  /** In percent. */
  readonly distance: NullableDecimal;
  readonly warning: string;
}

export interface Opportunity {
  readonly symbol: string;
  /**
   * Null is displayed as `--`, unlike 0, which is displayed as a real score.
   */
  readonly score: number | null;
  readonly side: Side | null;
  readonly summary: string;
}

/** Result of the account health scan. */
export interface HealthReport {
  readonly greeting: string;
  readonly score: number | null;
  /**
   * Displayed as received. The colours follow `score` and `hasHighRisk`, not this text.
   */
  readonly level: string;
  readonly sources: readonly RiskSource[];
  readonly warnings: readonly LiquidationWarning[];
  readonly opportunities: readonly Opportunity[];
  /**
   * Read from a field of its own rather than derived from `score`, so it can be true while the
   * score is low.
   */
  readonly hasHighRisk: boolean;
}

/**
 * Falls back to an empty list, so that the card can test `length` without checking for null.
 */
const listOf = <T>(read: Reader<T>) => orElse(lenientList(read), []);

const readSource: Reader<RiskSource> = (value) => {
  const fields = record({ source: textOrEmpty, contribution_pct: readWholePercent })(value);
  return { source: fields.source, share: fields.contribution_pct };
};

const readWarningFields = record({
  symbol: textOrEmpty,
  liquidation_price: readAmount,
  current_price: readAmount,
  distance_pct: readDecimal,
  warning: textOrEmpty,
});

/**
 * `symbol` and `warning` pass through the rest spread unchanged. A field added to
 * `readWarningFields` also ends up in the result under its received name, unless it is taken out
 * here.
 */
const readWarning: Reader<LiquidationWarning> = (value) => {
  const { liquidation_price, current_price, distance_pct, ...fields } = readWarningFields(value);
  return {
    ...fields,
    liquidationPrice: liquidation_price,
    currentPrice: current_price,
    distance: distance_pct,
  };
};

const readOpportunityFields = record({
  symbol: textOrEmpty,
  score: readWholePercent,
  direction: readSide,
  summary: textOrEmpty,
});

const readOpportunity: Reader<Opportunity> = (value) => {
  const { direction, ...fields } = readOpportunityFields(value);
  return { ...fields, side: direction };
};

const readFields = record({
  greeting: textOrEmpty,
  risk_score: optional(readWholePercent, 0),
  risk_level: textOrEmpty,
  risk_breakdown: listOf(readSource),
  liquidation_warnings: listOf(readWarning),
  opportunities: listOf(readOpportunity),
  has_high_risk: flagOrFalse,
});

export const readHealthReport: Reader<HealthReport> = (value) => {
  const fields = readFields(value);
  return {
    greeting: fields.greeting,
    score: fields.risk_score,
    level: fields.risk_level,
    sources: fields.risk_breakdown,
    warnings: fields.liquidation_warnings,
    opportunities: fields.opportunities,
    hasHighRisk: fields.has_high_risk,
  };
};
