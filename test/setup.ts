globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// What the app notes on its way is no news of a test.
console.info = () => {};

// The service's tests run without a page, yet the store's settings ask for its address.
globalThis.location ??= new URL('http://localhost') as unknown as Location;

// A page without layout has no size; the app measures its window once at the start.
if (globalThis.document) {
  Object.defineProperties(document.documentElement, {
    clientWidth: { value: 390 },
    clientHeight: { value: 844 },
  });
}

// Nor does a widget fail that takes longer there.
if (globalThis.document) require('@testing-library/dom').configure({ asyncUtilTimeout: 20_000 });

// An open channel to other windows would keep the test's process from ending.
Object.defineProperty(globalThis, 'BroadcastChannel', {
  value: undefined,
  configurable: true,
  writable: true,
});
