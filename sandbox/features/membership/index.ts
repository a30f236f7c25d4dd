import { DAY } from '@/lib/dates';
import { badParameter, integerField } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { SandboxFeature } from '../Feature';
import { GUARANTEED_DAYS, levelProgressOf, updateLevels } from './dailyUpdate';
import { LEVELS, levelOf, membershipOf, nextLevelOf } from './levels';

const SPOT = 1;
const FUTURES = 2;

/**
 * Returns the conditions of a level. VIP 0 gets those of VIP 1, which the app shows as upper limits
 * ("<100,000").
 */
const thresholdsAt = (index: number) => LEVELS[Math.max(index, 1)] ?? LEVELS[0];

function levelTable({ body }: SignedInCall) {
  const type = integerField(body, 'type');
  if (type !== SPOT && type !== FUTURES) throw badParameter('type');
  return {
    condition: { saveDays: GUARANTEED_DAYS, platformOpen: 0 },
    list: LEVELS.map(({ levelId, levelName, withdrawAmount, ...level }, index) => {
      const thresholds = thresholdsAt(index);
      return {
        levelId,
        levelName,
        firstValue: String(type === SPOT ? thresholds?.spotVolume : thresholds?.futuresVolume),
        secondValue: String(thresholds?.assets),
        ...(type === SPOT ? level.spot : level.futures),
        withdrawAmount,
      };
    }),
  };
}

function nextLevel({ exchange, account }: SignedInCall) {
  const next = nextLevelOf(exchange, account);
  const { spotVolume, futuresVolume, assets } = levelProgressOf(exchange, account);
  const progressRecord = (
    type: number,
    volume: typeof assets,
    requiredVolume: number | undefined,
  ) => ({
    type,
    firstValue: String(requiredVolume ?? ''),
    satisfyFirstValue: volume.toFixed(2),
    secondValue: String(next?.assets ?? ''),
    satisfySecondValue: assets.toFixed(2),
  });
  return {
    levelInfo: [
      progressRecord(SPOT, spotVolume, next?.spotVolume),
      progressRecord(FUTURES, futuresVolume, next?.futuresVolume),
    ],
    levelId: next?.levelId ?? '',
    levelName: next?.levelName ?? '',
  };
}

function feeRates({ exchange, account }: SignedInCall) {
  const { levelId, levelName, spot, futures } = levelOf(exchange, account);
  const baseLevel = LEVELS[0];
  return {
    levelId,
    levelName,
    currencySpotTaker: spot.taker,
    originalSpotTaker: baseLevel?.spot.taker,
    currencySpotMaker: spot.maker,
    originalSpotMaker: baseLevel?.spot.maker,
    currencyFuturesTaker: futures.taker,
    originalFuturesTaker: baseLevel?.futures.taker,
    currencyFuturesMaker: futures.maker,
    originalFuturesMaker: baseLevel?.futures.maker,
    useFeeCoinOpen: 0,
    feeCoinRate: '0',
    platformCoin: '',
    leverDiscountRate: '0',
    autoType: 0,
  };
}

/**
 * Membership levels with lower fees and a higher withdrawal limit, for users who trade or own a
 * lot.
 */
export const membership: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/membership/get_user_fee_discount', feeRates),
    forSignedIn('POST', '/spot/api/membership/get_level_fee_config_list', levelTable),
    forSignedIn('POST', '/spot/api/membership/next_level_user_satisfy', nextLevel),
  ],
  everySecond: updateLevels,
  scenarios: [
    {
      name: 'vip level',
      about: 'Sets the VIP level of an account: { "level": 3, "email": "demo@tembix.test" }.',
      begin(exchange, options) {
        const level = integerField(options, 'level', 1);
        if (!LEVELS[level]) throw badParameter('level');
        const guaranteedUntil = exchange.now() + GUARANTEED_DAYS * DAY;
        Object.assign(membershipOf(exchange, accountFromOptions(exchange, options)), {
          level,
          guaranteedUntil,
        });
      },
    },
  ],
};
