/*
 * Shows list rows in three settings: as a working settings page, as plain rows and as rows with an
 * icon, a second line or an action. The samples differ mainly in which optional props they set,
 * since `ListRow` derives its element and its arrow from them. Only the settings page holds state,
 * so that its switches can be tried.
 */
import { Bell, Copy, Globe, ShieldCheck } from 'lucide-react';
import { useState } from 'react';
import { Icon } from '../Icon';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { ListRow } from './ListRow';
import { SettingsGroup } from './SettingsGroup';
import { SwitchRow } from './SwitchRow';

/**
 * `ListRow` becomes a button with an arrow as soon as it has an `onClick`, so even a sample needs
 * a handler. "Version" has none, and is a plain row without an arrow.
 */
const doNothing = () => {};

function Settings() {
  // One state drives two switches: the first shows it and the second shows its opposite, so
  // turning one on turns the other off. The third is disabled and stays off whatever the state is.
  const [isOn, setOn] = useState(true);
  return (
    <>
      <SettingsGroup title="通用">
        <ListRow title="语言" value="简体中文" onClick={doNothing} />
        <ListRow title="Currency" value="USD" onClick={doNothing} />
        <ListRow title="Version" value="2.0.1119" />
      </SettingsGroup>
      <SettingsGroup
        title="Privacy"
        note="Amounts are hidden behind stars until you tap the eye beside them."
      >
        <SwitchRow title="Hide balances" checked={isOn} onChange={setOn} onInfo={doNothing} />
        <SwitchRow
          title="Unlock with face or finger"
          description="Asked for whenever the app comes back"
          checked={!isOn}
          onChange={(now) => setOn(!now)}
        />
        <SwitchRow title="Not on this device" checked={false} onChange={setOn} disabled />
      </SettingsGroup>
    </>
  );
}

/**
 * The settings page is passed as a component because it calls a hook, the others as finished
 * elements. Their negative margin is as wide as the default side padding of a row. `arrow={false}`
 * keeps a row clickable without the arrow. The long title and value test the wrapping, and the
 * long title without spaces has to break inside the word. The copy button is passed as `action`,
 * which `ListRow` places beside the pressable area, so no button ends up inside another.
 */
const preview: Preview = {
  'a settings page': Settings,
  'rows that reach the edges': (
    <div className="-mx-4">
      <ListRow title="语言" value="简体中文" onClick={doNothing} />
      <ListRow title="Currency" value="USD" onClick={doNothing} />
      <ListRow title="Version" value="2.0.1119" />
      <ListRow title="Sign out everywhere" onClick={doNothing} arrow={false} />
      <ListRow title="Not yet" onClick={doNothing} disabled />
    </div>
  ),
  'with icon, second line and action': (
    <div className="-mx-4">
      <ListRow
        leading={<Icon icon={ShieldCheck} className="text-secondary" />}
        title="安全中心"
        description="Passkeys, authenticator, anti-phishing code"
        value="High"
        onClick={doNothing}
      />
      <ListRow
        leading={<Icon icon={Globe} className="text-secondary" />}
        title="A title that is long enough to need a second line on a narrow phone"
        value="A value that is long as well"
        onClick={doNothing}
      />
      <ListRow
        leading={<Icon icon={Bell} className="text-secondary" />}
        title="bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh"
        description="BTC"
        onClick={doNothing}
        arrow={false}
        action={<IconButton icon={Copy} label="Copy" onClick={doNothing} />}
      />
    </div>
  ),
};

export default preview;
