import { integerField, textField } from '../http/readBody';
import type { Scenario } from './Scenario';

/** Scenarios with problems between the client and the exchange. */
export const conditionScenarios: readonly Scenario[] = [
  { name: 'default', about: 'Ends the current scenario: everything works normally.', begin() {} },
  {
    name: 'slow network',
    about: 'Delays every response: { "milliseconds": 1500 }.',
    begin({ conditions }, options) {
      conditions.latency = integerField(options, 'milliseconds', 1500);
    },
  },
  {
    name: 'lost answers',
    about:
      'Executes the requests to one path, but never responds: { "path": "/spot/api/order/create" }.',
    begin({ conditions }, options) {
      conditions.pathWithoutResponse = textField(options, 'path');
    },
  },
  {
    name: 'slow gateway',
    about:
      'Responds to the requests to one path with a gateway error, and executes them later: { "path": "/spot/api/order/create", "seconds": 8 }.',
    begin({ conditions }, options) {
      const milliseconds = integerField(options, 'seconds', 8) * 1000;
      conditions.slowGateway = { path: textField(options, 'path'), milliseconds };
    },
  },
  {
    name: 'broken records',
    about: 'Some records of markets, balances and orders are malformed.',
    begin({ conditions }) {
      conditions.sendsBrokenRecords = true;
    },
  },
  {
    name: 'sparse answers',
    about:
      'Leaves out zero and empty values, sends null for empty lists, and uses record IDs with 19 digits or 0. See sandbox/README.md.',
    begin({ conditions }) {
      conditions.omitsEmptyValues = true;
    },
  },
  {
    name: 'stream gap',
    about: 'Closes all streams, and refuses new ones for a while: { "seconds": 10 }.',
    begin({ conditions, now, streams }, options) {
      conditions.streamsBackAt = now() + integerField(options, 'seconds', 10) * 1000;
      streams.drop();
    },
  },
  {
    name: 'no network',
    about: 'Closes every connection without a response.',
    begin({ conditions, streams }) {
      conditions.online = false;
      streams.drop();
    },
  },
  {
    name: 'maintenance',
    about: 'The exchange reports that it is closed for maintenance.',
    begin({ conditions, streams }) {
      conditions.maintenance = true;
      streams.drop();
    },
  },
  {
    name: 'bad frames',
    about: 'The streams send unreadable messages between the good ones.',
    begin({ conditions }) {
      conditions.sendsBadFrames = true;
    },
  },
];
