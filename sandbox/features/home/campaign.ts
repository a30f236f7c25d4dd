import { inLanguage, languageOf } from '../../http/inLanguage';
import { refusals } from '../../http/refusals';
import { type Call, get, post, type RawResponse, type Route } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import { type Banner, drawBanner } from './drawBanner';

interface Campaign extends Banner {
  readonly id: number;
  readonly target: string;
}

export const CAMPAIGNS: readonly Campaign[] = [
  {
    id: 61,
    title: { en: 'Invite friends, share fees', zh: '邀请好友 共享返佣' },
    text: { en: 'Up to 30% of their trading fees', zh: '最高享 30% 手续费返佣' },
    target: 'tembix://invite',
    colours: ['#0fa3b8', '#3a5bd9'],
    drawing:
      '<circle cx="46" cy="52" r="17"/><path d="M16 108a30 30 0 0 1 60 0"/><circle cx="84" cy="62" r="12" opacity=".6"/><path d="M84 84a22 22 0 0 1 22 22" opacity=".6"/>',
  },
  {
    id: 62,
    title: { en: 'Trade futures with a plan', zh: '合约交易 从容布局' },
    text: { en: 'Targets and stops in one step', zh: '止盈止损 一步到位' },
    target: 'tembix://main/futures',
    colours: ['#6b4de6', '#b0459c'],
    drawing:
      '<path d="M24 40v56M48 30v44M72 44v40M96 18v48"/><rect x="16" y="54" width="16" height="28" rx="3"/><rect x="40" y="40" width="16" height="22" rx="3"/><rect x="64" y="52" width="16" height="20" rx="3"/><rect x="88" y="28" width="16" height="26" rx="3"/>',
  },
  {
    id: 63,
    title: { en: 'Let your coins earn', zh: '闲置资产 灵活生息' },
    text: { en: 'Flexible terms, daily interest', zh: '随存随取 每日计息' },
    target: 'tembix://earn',
    colours: ['#c07a1e', '#8a3f2b'],
    drawing:
      '<ellipse cx="60" cy="40" rx="34" ry="13"/><path d="M26 40v18c0 7 15 13 34 13s34-6 34-13V40M26 58v18c0 7 15 13 34 13s34-6 34-13V58"/>',
  },
];

/** Returns the picture of a campaign. The dark theme gets a darkened version. */
function picture({ params: { file = '' }, query: { lang } }: Call): RawResponse {
  const [, id, theme] = /^(\d+)-(light|dark)\.svg$/.exec(file) ?? [];
  const campaign = CAMPAIGNS.find((candidate) => candidate.id === Number(id));
  if (!campaign) throw refusals.notFound();
  return drawBanner(campaign, { lang, shade: theme === 'dark' ? 0.34 : 0 });
}

export const campaignPictureUrl = (call: Call, { id }: Campaign, theme: 'light' | 'dark') =>
  `http://${call.headers.host}/static/campaigns/${id}-${theme}.svg?lang=${languageOf(call)}`;

/** Spot pairs that the floating window recommends until the user chooses their own. */
const RECOMMENDED_PAIRS = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT'];

const NO_CAMPAIGN = 'no campaign';
const CAMPAIGN_WITHOUT_PICTURES = 'campaign in words';

function homeIndex(call: Call) {
  const { scenario } = call.exchange;
  const hasPictures = scenario !== CAMPAIGN_WITHOUT_PICTURES;
  const campaigns = scenario === NO_CAMPAIGN ? [] : CAMPAIGNS;
  return {
    inviteUrl: 'https://www.tembix.test/join',
    header_symbol: RECOMMENDED_PAIRS.map((symbol) => ({ symbol })),
    cmsAppAdvertList: campaigns.map((campaign) => ({
      id: campaign.id,
      title: inLanguage(call, campaign.title),
      nativeUrl: campaign.target,
      httpUrl: '',
      imageUrl: hasPictures ? campaignPictureUrl(call, campaign, 'light') : '',
      imageDarkUrl: hasPictures ? campaignPictureUrl(call, campaign, 'dark') : '',
    })),
  };
}

export const campaignRoutes: readonly Route[] = [
  post('/spot/api/app/common/index_v6', homeIndex),
  get('/static/campaigns/:file', picture),
];

export const campaignScenarios: readonly Scenario[] = [
  { name: NO_CAMPAIGN, about: 'The home page shows no advertisements.', begin() {} },
  {
    name: CAMPAIGN_WITHOUT_PICTURES,
    about: 'The advertisements on the home page have no pictures.',
    begin() {},
  },
];
