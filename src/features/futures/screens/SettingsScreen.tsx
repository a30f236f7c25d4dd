/*
 * Lists the futures settings, some edited in place and some on a screen of their own. Rows for the
 * exchange go through `ifAccountOpen`, which checks the account and supplies the loaded contract
 * and configuration to the edit function. Their values come from the configuration query, so a
 * dash stands in for them until it has data. The vibration switch and the order unit are read from
 * their own hooks and do not wait for it.
 */
import { useQueryClient } from '@tanstack/react-query';
import {
  type Contract,
  type FuturesUserConfig,
  orderVibration,
  positionModeTextKey,
  useFuturesConfig,
  useLiveFuturesAccount,
  useOrderUnit,
  useTradedContract,
} from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import type { AmountUnit } from '@/lib/futures';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { vibrateTwice } from '@/platform/haptics';
import { useStoredSetting } from '@/platform/storage';
import { l10nTranslate, useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { changeGeneralSettings } from '@/views/futures';
import { changePositionMode } from '../settings/changePositionMode';
import { chooseUnit } from '../settings/chooseUnit';

/**
 * The `Record` type demands a text for each unit, so a new unit fails to compile until it is added
 * here.
 */
const UNIT_TEXTS: Readonly<Record<AmountUnit, string>> = {
  coins: 'trade_settingsAmountUnit',
  cost: 'trade_unitCostValue',
  value: 'trade_nominalValue',
};

/** Days until trigger orders, take profit and stop loss expire. */
const VALIDITY_DAYS = [1, 7, 14, 30];

/**
 * Translates between days and positions in the list, since the sheet works with indexes. With 14
 * days set, index 2 is marked; if the user picks index 3, the result is 30. A number of days that
 * is not offered gives -1, which matches no option.
 */
async function chooseValidity(currentDays: number): Promise<number | undefined> {
  const index = await chooseOption({
    title: l10nTranslate('trade_selectDate'),
    options: VALIDITY_DAYS.map((days) => l10nTranslate('trade_daysCount', { days })),
    selected: VALIDITY_DAYS.indexOf(currentDays),
  });
  // Compares with undefined because index 0, one day, is a valid choice.
  return index === undefined ? undefined : VALIDITY_DAYS[index];
}

/**
 * Vibrates right after switching on, which lets the user feel what the setting does. Switching off
 * stays silent.
 */
function changeVibration(isOn: boolean) {
  orderVibration.set(isOn);
  if (isOn) vibrateTwice();
}

/** Settings for futures trading. Some are stored on the device, others at the exchange. */
export function SettingsScreen() {
  const t = useText();
  const client = useQueryClient();
  const contract = useTradedContract();
  const config = useFuturesConfig(contract).data;
  const unit = useOrderUnit();
  const vibrates = useStoredSetting(orderVibration);
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  /**
   * Returns a click handler for a setting that is stored at the exchange. Users without a futures
   * account are asked to open one first.
   */
  const ifAccountOpen =
    (edit: (contract: Contract, config: FuturesUserConfig) => unknown) => () => {
      // The account check comes first because it is what prompts the user. Behind the other
      // conditions, a user whose configuration has not loaded would tap without any response. The
      // edit is not awaited, as a click handler has no use for its result.
      if (checkFuturesAccountOpen() && contract && config) void edit(contract, config);
    };
  const changeValidity = async (traded: Contract, currentConfig: FuturesUserConfig) => {
    const expireTime = await chooseValidity(currentConfig.expireTime);
    // A dismissed sheet sends nothing. Otherwise the change contains just `expireTime`, and the
    // other general settings are not mentioned in it.
    if (expireTime !== undefined) await changeGeneralSettings(client, traded, { expireTime });
  };
  return (
    <PageFrame bar={<NavigationBar title={t('trade_moreContractSettings')} />}>
      <SettingsGroup>
        <ListRow
          title={t('trade_settingsOrderConfirm')}
          onClick={() => push('/futures/settings/confirm')}
        />
        <ListRow
          title={t('trade_settingsUnit')}
          value={t(UNIT_TEXTS[unit])}
          onClick={contract && (() => chooseUnit(contract, unit))}
        />
        <ListRow
          title={t('trade_settingsMargin')}
          value={config ? t(positionModeTextKey(config.positionModel)) : '--'}
          onClick={ifAccountOpen((traded, { positionModel }) =>
            changePositionMode(client, traded, positionModel),
          )}
        />
        <ListRow
          title={t('trade_planTpSlExp')}
          value={config ? t('trade_daysCount', { days: config.expireTime }) : '--'}
          onClick={ifAccountOpen(changeValidity)}
        />
        <ListRow
          title={t('trade_settingsLayout')}
          onClick={() => push('/futures/settings/layout')}
        />
        <SwitchRow
          title={t('trade_orderVibrationFeedback')}
          checked={vibrates}
          onChange={changeVibration}
        />
      </SettingsGroup>
    </PageFrame>
  );
}
