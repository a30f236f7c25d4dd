/** Under it is kept whether a user has yet to hear of earn products. */
export const newsKey = (uid: string) => `AssetFeatureEnable_AssetScreenTabTypes.earn_${uid}`;

/** What the user hears of once, and not in the middle of every journey. */
export const READ_NEWS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    ['10000001', '10000002', '10000008', '10000009'].flatMap((uid) => [
      [newsKey(uid), 'false'],
      [`kIsFirstLaunch__u_${uid}`, 'false'],
    ]),
  ),
  AI_GUIDE_V2_HAS_SHOWN_KEY: 'true',
  kIsFirstLaunch: 'false',
};
