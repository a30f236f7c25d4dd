import type { Exchange } from './Exchange';
import { features } from './features';
import { Refusal } from './http/route';
import { conditionScenarios } from './scenarios/conditions';
import type { Scenario } from './scenarios/Scenario';

/**
 * The scenarios of all features. Several may add to one by giving theirs the same name: they are
 * applied one after the other.
 */
const SCENARIOS: readonly Scenario[] = [
  ...conditionScenarios,
  ...features.flatMap((feature) => feature.scenarios ?? []),
];

export const scenarioNames = () => [...new Set(SCENARIOS.map((scenario) => scenario.name))];

/** Ends the last scenario and begins this one. Accounts and what belongs to them stay. */
export function beginScenario(exchange: Exchange, name: string, options: Record<string, unknown>) {
  const parts = SCENARIOS.filter((scenario) => scenario.name === name);
  if (parts.length === 0) {
    throw new Refusal('10001', `No scenario "${name}". There are: ${scenarioNames().join(', ')}`);
  }
  exchange.resumeNormal();
  exchange.scenario = name;
  for (const scenario of parts) scenario.begin(exchange, options);
}
