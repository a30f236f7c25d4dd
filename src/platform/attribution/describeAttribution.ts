interface DeepLinkResult {
  readonly status: string;
  readonly error?: string;
  readonly deepLink?: { readonly is_deferred?: unknown } | null;
}

/** How the user came, for the console of whoever tests the attribution. */
export function describeDeepLink({ status, error, deepLink }: DeepLinkResult): string {
  switch (status.toUpperCase()) {
    case 'FOUND':
      return deepLink?.is_deferred === true
        ? '✅ 用户通过 Deep Link 安装并打开（延迟归因）'
        : '✅ 用户点击 Deep Link 直接打开应用';
    case 'NOT_FOUND':
      return '⚠️ 未找到 Deep Link';
    case 'ERROR':
      return `❌ Deep Link 处理失败: ${error ?? 'unknown'}`;
    default:
      return '';
  }
}

export const describeInstall = (data: { readonly media_source?: unknown } | null | undefined) =>
  data?.media_source === 'organic' ? '✅ 用户是自然流量' : '✅ 用户来自付费流量';
