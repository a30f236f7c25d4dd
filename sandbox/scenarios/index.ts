import type { Exchange } from '../Exchange';
import { features } from '../features';
import { Refusal } from '../http/route';
import { conditionScenarios } from './conditions';
import type { Scenario } from './Scenario';

const SCENARIOS: readonly Scenario[] = [
  ...conditionScenarios,
  ...features.flatMap((feature) => feature.scenarios ?? []),
];

/** Returns the descriptions of all scenarios by name. */
export const aboutScenarios = (): Readonly<Record<string, string>> =>
  Object.fromEntries(SCENARIOS.map(({ name, about }) => [name, about]));

/** Ends the current scenario and starts this one. Accounts keep their data. */
export function beginScenario(exchange: Exchange, name: string, options: Record<string, unknown>) {
  const scenario = SCENARIOS.find((candidate) => candidate.name === name);
  if (!scenario) {
    const names = Object.keys(aboutScenarios()).join(', ');
    throw new Refusal('10001', `There is no scenario "${name}". Available scenarios: ${names}`);
  }
  exchange.endScenario();
  exchange.scenario = name;
  scenario.begin(exchange, options);
}
