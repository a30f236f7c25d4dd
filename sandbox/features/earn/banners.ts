import { languageOf } from '../../http/inLanguage';
import { refusals } from '../../http/refusals';
import { type Call, forSignedIn, get, type RawResponse, type Route } from '../../http/route';
import { type Banner, drawBanner } from '../home/drawBanner';

interface EarnBanner extends Banner {
  readonly id: number;
  readonly target: string;
}

const HEIGHT = 154;

const BANNERS: readonly EarnBanner[] = [
  {
    id: 1,
    title: { en: 'Interest every day', zh: '每日计息 随存随取' },
    text: { en: 'Flexible products for idle coins', zh: '活期理财 闲置资产不闲置' },
    target: 'tembix://earn',
    colours: ['#0b7f8f', '#274b9f'],
    drawing:
      '<ellipse cx="60" cy="40" rx="34" ry="13"/><path d="M26 40v18c0 7 15 13 34 13s34-6 34-13V40M26 58v18c0 7 15 13 34 13s34-6 34-13V58"/>',
  },
  {
    id: 2,
    title: { en: 'A fixed term earns more', zh: '定期理财 收益更高' },
    text: { en: 'From 7 to 90 days', zh: '7 至 90 天灵活选择' },
    target: '',
    colours: ['#5d3fb8', '#97407f'],
    drawing:
      '<circle cx="60" cy="64" r="36"/><path d="M60 42v22l15 10M24 108h72" /><path d="M60 20v8" opacity=".6"/>',
  },
];

const bannerUrl = ({ headers }: Call, { id }: EarnBanner, language: string) =>
  `http://${headers.host}/static/earn/banners/${id}.svg?lang=${language}`;

const list = (call: Call) =>
  BANNERS.map((banner, index) => ({
    id: banner.id,
    clientType: 'app',
    positionNumber: index + 1,
    status: 1,
    accessUrl: banner.target,
    imageUrl: bannerUrl(call, banner, languageOf(call)),
    // `el_GR` is the exchange's code for traditional Chinese.
    extList: ['zh_CN', 'el_GR'].map((langType) => ({
      langType,
      status: 1,
      imageUrl: bannerUrl(call, banner, langType.replace('_', '-')),
    })),
  }));

function picture({ params, query }: Call): RawResponse {
  const banner = BANNERS.find(({ id }) => `${id}.svg` === params.file);
  if (!banner) throw refusals.notFound();
  return drawBanner(banner, { lang: query.lang, height: HEIGHT });
}

export const bannerRoutes: readonly Route[] = [
  forSignedIn('GET', '/api/earn/product/banner/list', list),
  get('/static/earn/banners/:file', picture),
];
