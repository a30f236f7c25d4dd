import { describeError, log } from './log';
import { isNativeShell } from './shell';

/** Entry in the menu that a long press on the app's icon opens. */
export interface ShortcutItem {
  readonly id: string;
  readonly title: string;
  readonly subtitle: string;
  /** Name of a picture in the native shell (`native/android/res/drawable`). */
  readonly iconName: string;
  /** What the app opens when the user chooses the entry. */
  readonly type: string;
}

const DEFAULT_ITEMS: readonly ShortcutItem[] = [
  { id: 'scan', title: 'Scan', subtitle: '', iconName: 'ic_qrcode_scanner', type: 'scan' },
  {
    id: 'qrcode_payment',
    title: 'My pay QR',
    subtitle: '',
    iconName: 'ic_qrcode',
    type: 'qrcode_payment',
  },
];
const MAX_ITEMS = 4;

/** iOS has its own symbols for these icons. */
const IOS_ICONS: Record<string, string> = {
  ic_qrcode_scanner: 'qrcode.viewfinder',
  ic_qrcode: 'qrcode',
};

type Listener = (item: ShortcutItem) => void;

let displayedItems: readonly ShortcutItem[] = DEFAULT_ITEMS;
let listener: Listener | null = null;
/**
 * Shortcut that was chosen before there was a listener, for example to start the app. Only the last
 * one is kept.
 */
let pending: ShortcutItem | null = null;

function onShortcutClick(id: string) {
  const item = displayedItems.find((item) => item.id === id);
  if (!item) return;
  if (listener) listener(item);
  else pending = item;
}

/**
 * Calls `onShortcut` for each chosen shortcut, and immediately for one that was chosen earlier.
 * Returns the function that removes the listener.
 */
export function listenForShortcuts(onShortcut: Listener): () => void {
  listener = onShortcut;
  if (pending) onShortcut(pending);
  pending = null;
  return () => {
    if (listener === onShortcut) listener = null;
  };
}

/** Returns whether the system has accepted the items. It displays at most four. */
export async function setShortcutItems(items: readonly ShortcutItem[]): Promise<boolean> {
  if (!isNativeShell()) return false;
  displayedItems = items.slice(0, MAX_ITEMS);
  try {
    const { AppShortcuts } = await import('@capawesome/capacitor-app-shortcuts');
    await AppShortcuts.set({
      shortcuts: displayedItems.map(({ id, title, subtitle, iconName }) => ({
        id,
        title,
        description: subtitle,
        androidIcon: iconName,
        iosIcon: IOS_ICONS[iconName] ?? iconName,
      })),
    });
    log.debug(`AppShortcutsService: 设置快捷操作: ${displayedItems.length}个`);
    return true;
  } catch (error) {
    log.error(`AppShortcutsService: 设置快捷操作失败: ${describeError(error)}`);
    return false;
  }
}

export const setDefaultShortcutItems = () => setShortcutItems(DEFAULT_ITEMS);

export async function startAppShortcuts(): Promise<void> {
  if (!isNativeShell()) return;
  const { AppShortcuts } = await import('@capawesome/capacitor-app-shortcuts');
  await AppShortcuts.addListener('click', ({ shortcutId }) => onShortcutClick(shortcutId));
  log.debug('AppShortcutsService: 快捷操作服务已初始化');
}
