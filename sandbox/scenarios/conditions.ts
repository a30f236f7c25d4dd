import type { Exchange } from '../Exchange';
import { integerField, textField } from '../http/readBody';
import { DAY, HOUR, MINUTE } from '../markets/PricePath';
import type { Scenario } from './Scenario';

/** `{ "days": 1, "hours": 8, "minutes": 5 }`, each of them as wanted. */
export function moveClock({ clock }: Exchange, options: Record<string, unknown>) {
  const part = (name: string) => Math.max(0, integerField(options, name, 0));
  clock.moveOn(part('days') * DAY + part('hours') * HOUR + part('minutes') * MINUTE);
}

/** Troubles between the client and the exchange. */
export const conditionScenarios: readonly Scenario[] = [
  { name: 'default', begin() {} },
  { name: 'later', begin: moveClock },
  {
    name: 'slow network',
    begin({ conditions }, options) {
      conditions.latency = integerField(options, 'milliseconds', 1500);
    },
  },
  {
    name: 'lost answers',
    begin({ conditions }, options) {
      conditions.lostAnswers = textField(options, 'path');
    },
  },
  {
    // `{ "name": "slow gateway", "path": "/spot/api/order/create", "seconds": 8 }`
    name: 'slow gateway',
    begin({ conditions }, options) {
      const milliseconds = integerField(options, 'seconds', 8) * 1000;
      conditions.slowGateway = { path: textField(options, 'path'), milliseconds };
    },
  },
  {
    name: 'broken records',
    begin({ conditions }) {
      conditions.brokenRecords = true;
    },
  },
  {
    name: 'stream gap',
    begin({ conditions, now, streams }, options) {
      conditions.streamsBackAt = now() + integerField(options, 'seconds', 10) * 1000;
      streams.drop();
    },
  },
  {
    name: 'no network',
    begin({ conditions, streams }) {
      conditions.online = false;
      streams.drop();
    },
  },
  {
    name: 'maintenance',
    begin({ conditions, streams }) {
      conditions.maintenance = true;
      streams.drop();
    },
  },
  {
    name: 'bad frames',
    begin({ conditions }) {
      conditions.badFrames = true;
    },
  },
];
