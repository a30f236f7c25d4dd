import { floatingWindowHost } from '@/platform/floatingWindow';
import { describeError, log } from '@/platform/log';
import type { WindowCalls } from '@/windowPage/protocol';

/** Methods without arguments. */
interface HostMethods {
  stop: undefined;
  isRunning: undefined;
  checkPermission: undefined;
  requestPermission: undefined;
  bringToFront: undefined;
}

type Calls = WindowCalls & HostMethods;

const FAILURES: Readonly<Record<keyof Calls, string>> = {
  start: '启动悬浮窗失败',
  stop: '停止悬浮窗失败',
  isRunning: '查询悬浮窗运行态失败',
  checkPermission: '检查悬浮窗权限失败',
  requestPermission: '请求悬浮窗权限失败',
  bringToFront: '拉起应用失败',
  updateConfig: '更新悬浮窗配置失败',
  updateSymbolList: '更新币对列表失败',
  batchUpdateTickers: '批量更新币对数据失败',
  updateConnection: '更新悬浮窗连接状态失败',
};

/**
 * Calls a method of the window. Resolves to true if the method returns `true`. Errors are logged,
 * and count as false.
 */
export async function callWindow<Name extends keyof Calls>(
  method: Name,
  ...[args]: Calls[Name] extends undefined ? [] : [args: Calls[Name]]
): Promise<boolean> {
  try {
    return (await floatingWindowHost()?.call(method, args)) === true;
  } catch (error) {
    log.debug(`${FAILURES[method]}: ${describeError(error)}`);
    return false;
  }
}
