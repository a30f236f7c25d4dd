/*
 * Checks the end of the URL for each activity type, using an `acId` whose space and slash must be
 * encoded.
 */
import { beforeAll, expect, test } from 'vitest';
import { createAppConfig, installConfig } from '@/platform/config';
import { activityUrl } from './activityUrl';

// `activityUrl` reads the current configuration, so one must be installed first.
beforeAll(() => {
  installConfig(createAppConfig());
});

const activity = {
  id: '7',
  acId: 'a b/1',
  title: '',
  activityStartTime: 0,
  activityEndTime: 0,
  status: null,
};

// In a path, 'a b/1' becomes a%20b%2F1, and in a query a+b%2F1. The first row is encoded twice,
// which turns each % into %25.
test.each([
  ['merchant_activity', /native-app\?redirect=benefits%2Factivity-center%2Fa%2520b%252F1$/],
  ['contract_trading_competition', /\/activity\/trading-contest\?activityId=a\+b%2F1&id=7$/],
  ['virtual_trading_competition', /\/activity-detail\/a%20b%2F1$/],
  ['revival_sim_trade', /\/dorn-vale\?id=a\+b%2F1$/],
  ['another', /\/activity-center$/],
])('builds the URL of the page for the activity type %s', (activityType, url) =>
  expect(activityUrl({ ...activity, activityType })).toMatch(url),
);
