import { inLanguage } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { type Call, get, post, RawResponse, type Route } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { NOTICES, noticeRecord } from '../notices/notices';

const APP_BUILD = 91;
const NEWER_BUILD = 95;

const UPDATE_OFFERED = 'update offered';
const UPDATE_FORCED = 'update forced';
const SHOWN_NOTICES = 'notices';
const RESTRICTED_AREA = 'restricted area';
const LAUNCH_ADVERT = 'launch advertisement';

const ALL_PROMPTS = 'all prompts';
const PROMPTS = [UPDATE_OFFERED, SHOWN_NOTICES, RESTRICTED_AREA];

const isActive = ({ exchange: { scenario } }: Call, name: string) =>
  scenario === name || (scenario === ALL_PROMPTS && PROMPTS.includes(name));

function version(call: Call) {
  const build = Number(call.headers['build-cu']);
  const channel = Number(call.headers['platform-cu-num']);
  if (!Number.isInteger(build) || ![2, 3].includes(channel) || !Number(call.query.time)) {
    throw badParameter('build');
  }
  const isForced = isActive(call, UPDATE_FORCED);
  return {
    id: 7,
    build: isForced || isActive(call, UPDATE_OFFERED) ? NEWER_BUILD : APP_BUILD,
    version: '2.1.0',
    forceUpdate: isForced ? 1 : 0,
    status: 1,
    downloadUrl: `http://${call.headers.host}/operations/downloads/tembix.apk`,
    title: inLanguage(call, { en: 'Faster charts', zh: '更流畅的图表' }),
    content: inLanguage(call, {
      en: '· Charts follow your fingers\n· Orders are confirmed in one step\n· Smaller repairs',
      zh: '· 图表手势更跟手\n· 下单一步确认\n· 修复若干问题',
    }),
  };
}

const advert = ({ headers }: Call) => ({
  id: 3,
  title: 'Copy trading',
  jumpLink: 'main/market',
  jump: 1,
  outLink: 0,
  status: 1,
  del: 0,
  ctime: 1_771_000_000,
  mtime: 1_771_000_000,
  image: `http://${headers.host}/operations/adverts/launch.svg`,
});

const ADVERT_PICTURE = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 390 844">
  <defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#06262c"/><stop offset="1" stop-color="#0a0a0b"/></linearGradient></defs>
  <rect width="390" height="844" fill="url(#g)"/>
  <path d="M0 620L70 560L130 590L210 450L270 480L390 300" fill="none" stroke="#28d2e5" stroke-width="6"/>
  <text x="40" y="200" fill="#fff" font-family="sans-serif" font-size="44" font-weight="700">Trade the<tspan x="40" dy="54">next move</tspan></text>
</svg>`;

/** Requests that the app sends at every start, and the prompts that it shows in response. */
const routes: readonly Route[] = [
  get('/spot/api/sapi/v1/head', () => null),
  get('/spot/api/common/getVersionV1', version),
  post('/spot/api/common/is_us_ip', (call) => ({
    ip: '203.0.113.7',
    // Despite its name, false means that the exchange offers no service in the user's region.
    isUS: !isActive(call, RESTRICTED_AREA),
    popupContent: null,
  })),
  get('/operations/api/notice/window/list', (call) => {
    const records = isActive(call, SHOWN_NOTICES)
      ? NOTICES.slice(0, 2).map((notice) => noticeRecord(call, notice))
      : [];
    return { records, total: records.length, current: 1, size: 10 };
  }),
  get('/operations/api/app_config/ad_page/info', (call) =>
    isActive(call, LAUNCH_ADVERT) ? advert(call) : null,
  ),
  get('/operations/adverts/launch.svg', () => new RawResponse('image/svg+xml', ADVERT_PICTURE)),
];

const atNextStart = (name: string, effect: string): Scenario => ({
  name,
  about: `The next time the app starts, it ${effect}.`,
  begin() {},
});

const scenarios: readonly Scenario[] = [
  atNextStart(UPDATE_OFFERED, 'offers an update'),
  atNextStart(UPDATE_FORCED, 'requires an update'),
  atNextStart(SHOWN_NOTICES, 'shows two notices'),
  atNextStart(RESTRICTED_AREA, 'warns that it is not available everywhere'),
  atNextStart(ALL_PROMPTS, 'offers an update, shows two notices and warns about restricted areas'),
  atNextStart(LAUNCH_ADVERT, 'downloads an advertisement, and shows it at the start after that'),
];

export const start: SandboxFeature = { routes, scenarios };
