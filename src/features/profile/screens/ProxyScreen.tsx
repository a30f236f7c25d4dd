import { useState } from 'react';
import { debugProxyOption } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TextField } from '@/ui-kit/TextField/TextField';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Test builds only: sends all requests through a proxy on a developer's machine, from the next
 * start of the app.
 */
export function ProxyScreen() {
  const t = useText();
  const [option, setOption] = useState(debugProxyOption.get);
  const { isOpenProxy } = option;
  const [host, port] = [option.host.trim(), option.port.trim()];
  const save = () => {
    if (!host) return showToast(t('mine_proxyInputIp'));
    if (!port) return showToast(t('mine_proxyInputPort'));
    debugProxyOption.set({ isOpenProxy, host, port });
    showToast(t('mine_proxyChanged'), 'success');
  };
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_proxySetting')} />}
      footer={<Button label={t('mine_kycSubmit')} onClick={save} />}
    >
      <SettingsGroup>
        <SwitchRow
          title={t('mine_openAppProxy')}
          checked={isOpenProxy}
          onChange={(isOn) => setOption({ ...option, isOpenProxy: isOn })}
        />
      </SettingsGroup>
      <div className="space-y-4">
        <TextField
          label={t('mine_proxyInputIp')}
          inputMode="url"
          disabled={!isOpenProxy}
          value={option.host}
          onChange={(text) => setOption({ ...option, host: text })}
        />
        <TextField
          label={t('mine_proxyInputPort')}
          inputMode="numeric"
          disabled={!isOpenProxy}
          value={option.port}
          onChange={(text) => setOption({ ...option, port: text })}
        />
      </div>
    </PageFrame>
  );
}
