globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// The service's tests run without a page, yet the store's settings ask for its address.
globalThis.location ??= new URL('http://localhost') as unknown as Location;
