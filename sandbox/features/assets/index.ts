import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { addFundDetailsSource } from '../records/fundDetails';
import { storeMidnightProfits } from './accounts/dayProfits';
import { assetHistoryScenario } from './assetHistoryScenario';
import {
  correctDepositPrice,
  futuresCoinDetails,
  incomeAnalysis,
  recommendedCoins,
  spotCoinDetails,
  unavailableParts,
} from './coinDetails';
import { pastFundDetailsOf } from './historyWriter';
import { futuresChart, profitCalendar, profitStats, spotChart } from './profitResponses';

/** Balances and profit of the user's accounts. */
export const assets: SandboxFeature = {
  begin: (exchange) => addFundDetailsSource(exchange, pastFundDetailsOf),
  everySecond: storeMidnightProfits,
  routes: [
    forSignedIn('POST', '/spot/api/user/assets/spot/detail/v2', spotCoinDetails),
    forSignedIn('POST', '/spot/api/user/assets/spot/unavailable/detail', unavailableParts),
    forSignedIn('POST', '/spot/api/user/assets/contract/detail', futuresCoinDetails),
    forSignedIn('POST', '/spot/api/finance/income_analysis', incomeAnalysis),
    forSignedIn('POST', '/spot/api/record/update_deposit_price', correctDepositPrice),
    forSignedIn('POST', '/spot/api/finance/new_user_recommend_assets', recommendedCoins),
    forSignedIn('GET', '/spot/api/profit-loss/spot/stats', profitStats('spot')),
    forSignedIn('GET', '/spot/api/profit-loss/spot/analysis/chart', spotChart),
    forSignedIn('GET', '/spot/api/profit-loss/spot/monthly/calendar', profitCalendar('spot')),
    forSignedIn('POST', '/futures/api/profit-loss/stats', profitStats('futures')),
    forSignedIn('POST', '/futures/api/profit-loss/analysis/chart', futuresChart),
    forSignedIn('POST', '/futures/api/profit-loss/monthly/calendar', profitCalendar('futures')),
  ],
  scenarios: [assetHistoryScenario],
};
