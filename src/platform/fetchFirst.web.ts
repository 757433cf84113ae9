/** The files with the code of the first screen; the build names them in the page. */
const { kinmoraSharedCode } = globalThis as { kinmoraSharedCode?: { atStart: string[] } };

// Imported before everything else, so that they are on their way while the app itself is being set up.
for (const href of kinmoraSharedCode?.atStart ?? []) {
  document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'script', href }));
}

export {};
