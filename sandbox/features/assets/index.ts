import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { tellFundDetails } from '../records/fundDetails';
import { keepOpenProfits } from './accounts/dayProfits';
import {
  correctCost,
  futuresCoin,
  incomeAnalysis,
  recommendedCoins,
  spotCoin,
  unavailableParts,
} from './coinDetails';
import { historyScenario } from './history';
import { pastDetailsOf } from './pastMoves';
import { futuresChart, profitCalendar, profitStats, spotChart } from './profitAnswers';

/** What lies where, and what it has earned. */
export const assets: SandboxFeature = {
  begin: (exchange) => tellFundDetails(exchange, pastDetailsOf),
  everySecond: keepOpenProfits,
  routes: [
    forSignedIn('POST', '/spot/api/user/assets/spot/detail/v2', spotCoin),
    forSignedIn('POST', '/spot/api/user/assets/spot/unavailable/detail', unavailableParts),
    forSignedIn('POST', '/spot/api/user/assets/contract/detail', futuresCoin),
    forSignedIn('POST', '/spot/api/finance/income_analysis', incomeAnalysis),
    forSignedIn('POST', '/spot/api/record/update_deposit_price', correctCost),
    forSignedIn('POST', '/spot/api/finance/new_user_recommend_assets', recommendedCoins),
    forSignedIn('GET', '/spot/api/profit-loss/spot/stats', profitStats('spot')),
    forSignedIn('GET', '/spot/api/profit-loss/spot/analysis/chart', spotChart),
    forSignedIn('GET', '/spot/api/profit-loss/spot/monthly/calendar', profitCalendar('spot')),
    forSignedIn('POST', '/futures/api/profit-loss/stats', profitStats('futures')),
    forSignedIn('POST', '/futures/api/profit-loss/analysis/chart', futuresChart),
    forSignedIn('POST', '/futures/api/profit-loss/monthly/calendar', profitCalendar('futures')),
  ],
  scenarios: [historyScenario],
};
