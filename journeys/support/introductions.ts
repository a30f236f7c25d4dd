/** Storage key for whether the user still has to see the introduction to earn products. */
export const earnIntroductionKey = (uid: string) =>
  `AssetFeatureEnable_AssetScreenTabTypes.earn_${uid}`;

const TEST_UIDS = ['10000001', '10000002', '10000008', '10000009'];

/** Storage entries that mark all introductions as seen: they would interrupt every journey. */
export const SEEN_INTRODUCTIONS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    TEST_UIDS.flatMap((uid) => [
      [earnIntroductionKey(uid), 'false'],
      [`kIsFirstLaunch__u_${uid}`, 'false'],
    ]),
  ),
  AI_GUIDE_V2_HAS_SHOWN_KEY: 'true',
  kIsFirstLaunch: 'false',
};
