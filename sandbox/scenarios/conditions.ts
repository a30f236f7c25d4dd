import { integerField, textField } from '../http/readBody';
import type { Scenario } from './Scenario';

/** Troubles between the client and the exchange. */
export const conditionScenarios: readonly Scenario[] = [
  { name: 'default', about: 'Ends the last scenario: everything works again.', begin() {} },
  {
    name: 'slow network',
    about: 'Every answer takes longer: { "milliseconds": 1500 }.',
    begin({ conditions }, options) {
      conditions.latency = integerField(options, 'milliseconds', 1500);
    },
  },
  {
    name: 'lost answers',
    about:
      'Requests to one path are carried out, but not answered: { "path": "/spot/api/order/create" }.',
    begin({ conditions }, options) {
      conditions.lostAnswers = textField(options, 'path');
    },
  },
  {
    name: 'slow gateway',
    about:
      'Requests to one path fail at the gateway and are carried out later: { "path": "/spot/api/order/create", "seconds": 8 }.',
    begin({ conditions }, options) {
      const milliseconds = integerField(options, 'seconds', 8) * 1000;
      conditions.slowGateway = { path: textField(options, 'path'), milliseconds };
    },
  },
  {
    name: 'broken records',
    about: 'Some records of the markets, balances and orders are malformed; the others are good.',
    begin({ conditions }) {
      conditions.brokenRecords = true;
    },
  },
  {
    name: 'sparse answers',
    about:
      'Whatever is zero or empty is left out, empty lists are null, records have ids of 19 digits or 0, and odd values stand where the app needs none.',
    begin({ conditions }) {
      conditions.saysLess = true;
    },
  },
  {
    name: 'stream gap',
    about: 'The streams break, and stay away for a while: { "seconds": 10 }.',
    begin({ conditions, now, streams }, options) {
      conditions.streamsBackAt = now() + integerField(options, 'seconds', 10) * 1000;
      streams.drop();
    },
  },
  {
    name: 'no network',
    about: 'Every connection breaks without a word.',
    begin({ conditions, streams }) {
      conditions.online = false;
      streams.drop();
    },
  },
  {
    name: 'maintenance',
    about: 'The exchange is closed, and says so.',
    begin({ conditions, streams }) {
      conditions.maintenance = true;
      streams.drop();
    },
  },
  {
    name: 'bad frames',
    about: 'Between the good frames of the streams come some that cannot be read.',
    begin({ conditions }) {
      conditions.badFrames = true;
    },
  },
];
