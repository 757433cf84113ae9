/** The files with the code of the first screen. The build adds their names to the page. */
const { kinmoraSharedCode } = globalThis as { kinmoraSharedCode?: { atStart: string[] } };

// This file is imported first, so that these load while the app is being set up.
for (const href of kinmoraSharedCode?.atStart ?? []) {
  document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'script', href }));
}

export {};
