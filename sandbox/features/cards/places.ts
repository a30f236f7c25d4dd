import type { ServerText } from '../../http/inLanguage';
import { inLanguage } from '../../http/inLanguage';
import { regionNames } from '../../http/regionNames';
import type { Call } from '../../http/route';

interface Country {
  readonly code: string;
  readonly dialCode: string;
  readonly cities: readonly (readonly [en: string, zh: string])[];
}

/** Countries and cities where card holders can live. */
const COUNTRIES: readonly Country[] = [
  {
    code: 'AU',
    dialCode: '+61',
    cities: [
      ['Sydney', '悉尼'],
      ['Melbourne', '墨尔本'],
    ],
  },
  {
    code: 'BR',
    dialCode: '+55',
    cities: [
      ['São Paulo', '圣保罗'],
      ['Rio de Janeiro', '里约热内卢'],
    ],
  },
  {
    code: 'CA',
    dialCode: '+1',
    cities: [
      ['Toronto', '多伦多'],
      ['Vancouver', '温哥华'],
    ],
  },
  {
    code: 'CN',
    dialCode: '+86',
    cities: [
      ['Beijing', '北京'],
      ['Shanghai', '上海'],
      ['Shenzhen', '深圳'],
    ],
  },
  {
    code: 'FR',
    dialCode: '+33',
    cities: [
      ['Paris', '巴黎'],
      ['Lyon', '里昂'],
      ['Marseille', '马赛'],
    ],
  },
  {
    code: 'DE',
    dialCode: '+49',
    cities: [
      ['Berlin', '柏林'],
      ['Hamburg', '汉堡'],
      ['Munich', '慕尼黑'],
    ],
  },
  {
    code: 'HK',
    dialCode: '+852',
    cities: [
      ['Hong Kong', '香港'],
      ['Kowloon', '九龙'],
    ],
  },
  {
    code: 'IN',
    dialCode: '+91',
    cities: [
      ['Mumbai', '孟买'],
      ['New Delhi', '新德里'],
    ],
  },
  {
    code: 'ID',
    dialCode: '+62',
    cities: [
      ['Jakarta', '雅加达'],
      ['Surabaya', '泗水'],
    ],
  },
  {
    code: 'IT',
    dialCode: '+39',
    cities: [
      ['Rome', '罗马'],
      ['Milan', '米兰'],
    ],
  },
  {
    code: 'JP',
    dialCode: '+81',
    cities: [
      ['Tokyo', '东京'],
      ['Osaka', '大阪'],
      ['Kyoto', '京都'],
    ],
  },
  {
    code: 'MY',
    dialCode: '+60',
    cities: [
      ['Kuala Lumpur', '吉隆坡'],
      ['Penang', '槟城'],
    ],
  },
  { code: 'SG', dialCode: '+65', cities: [['Singapore', '新加坡']] },
  {
    code: 'KR',
    dialCode: '+82',
    cities: [
      ['Seoul', '首尔'],
      ['Busan', '釜山'],
    ],
  },
  {
    code: 'ES',
    dialCode: '+34',
    cities: [
      ['Madrid', '马德里'],
      ['Barcelona', '巴塞罗那'],
    ],
  },
  {
    code: 'AE',
    dialCode: '+971',
    cities: [
      ['Dubai', '迪拜'],
      ['Abu Dhabi', '阿布扎比'],
    ],
  },
  {
    code: 'GB',
    dialCode: '+44',
    cities: [
      ['London', '伦敦'],
      ['Manchester', '曼彻斯特'],
    ],
  },
  {
    code: 'VN',
    dialCode: '+84',
    cities: [
      ['Hanoi', '河内'],
      ['Ho Chi Minh City', '胡志明市'],
    ],
  },
];

const cityCode = (country: Country, index: number) => `${country.code}${index + 1}`;

/** Returns countries, cities and dial codes for the application forms, in the user's language. */
export function listCountriesAndCities(call: Call) {
  const language = String(call.headers.language ?? 'en');
  const nameOf = regionNames(language);
  const countries = COUNTRIES.map((country) => ({
    ...country,
    name: nameOf(country.code),
  })).sort((one, other) => one.name.localeCompare(other.name, language));
  return {
    areaCodeList: countries.map(({ code, dialCode, name }) => ({
      code: dialCode,
      avatar: `http://${call.headers.host}/static/flag/${code}.svg`,
      name,
      areaCode: code,
    })),
    countryList: countries.map(({ code }) => code),
    countryInfoList: countries.map((country) => ({
      code: country.code,
      name: country.name,
      cityList: country.cities.map(([en, zh], index) => ({
        country: country.code,
        code: cityCode(country, index),
        name: inLanguage(call, { en, zh }),
      })),
    })),
  };
}

export const isKnownCountry = (code: string) => COUNTRIES.some((country) => country.code === code);

export const isKnownCity = (countryCode: string, code: string) =>
  COUNTRIES.some(
    (country) =>
      country.code === countryCode &&
      country.cities.some((_, index) => cityCode(country, index) === code),
  );

export const isKnownDialCode = (code: string) =>
  COUNTRIES.some(({ dialCode }) => dialCode === code);

const OCCUPATIONS: Readonly<Record<string, ServerText>> = {
  ACCT: { en: 'Accountant', zh: '会计' },
  ARTS: { en: 'Artist', zh: '艺术工作者' },
  CIVL: { en: 'Civil servant', zh: '公务员' },
  ENGR: { en: 'Engineer', zh: '工程师' },
  FINC: { en: 'Financial services', zh: '金融从业者' },
  MEDC: { en: 'Medical staff', zh: '医务人员' },
  OWNR: { en: 'Business owner', zh: '企业主' },
  RETR: { en: 'Retired', zh: '退休人员' },
  SALE: { en: 'Sales', zh: '销售' },
  SOFT: { en: 'Software developer', zh: '软件开发' },
  STDT: { en: 'Student', zh: '学生' },
  TCHR: { en: 'Teacher', zh: '教师' },
};

export const isKnownOccupation = (code: string) => Object.hasOwn(OCCUPATIONS, code);

export const listOccupations = (call: Call) =>
  Object.entries(OCCUPATIONS).map(([occupationCode, name]) => ({
    occupationCode,
    description: inLanguage(call, name),
  }));
