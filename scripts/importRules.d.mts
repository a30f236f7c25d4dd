interface Import {
  /** In the project, with "/" and an ending; else it is a package. */
  readonly path?: string;
  readonly package?: string;
  readonly kind: 'run' | 'lazy' | 'type';
}

type Modules = ReadonlyMap<string, readonly Import[]>;

export function readModules(root: string): Modules;
export function modulesFrom(
  modules: Modules,
  start: string,
  options?: { withLazy?: boolean },
): ReadonlySet<string>;
export function wallFaults(modules: Modules): string[];
