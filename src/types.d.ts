/// <reference path="./browserProps.d.ts" />

declare const __DEV__: boolean;

declare module '*.png' {
  const picture: number;
  export default picture;
}
declare module '*.jpg' {
  const picture: number;
  export default picture;
}
declare module '*.gif' {
  const picture: number;
  export default picture;
}

declare module '@react-native/assets-registry/registry' {
  interface Asset {
    name: string;
    type: string;
    httpServerLocation: string;
    scales: number[];
    width?: number;
    height?: number;
  }
  export function getAssetByID(id: number): Asset | undefined;
}

/** Renders an HTML element with React Native's styles. */
declare module 'react-native-web/dist/exports/createElement' {
  export default function createElement(element: string, props: object): import('react').ReactElement;
}

declare module 'pdfjs-dist/legacy/build/pdf.worker.mjs';

/** All JavaScript engines have this function, but it is missing in the types for the phone. */
declare function btoa(text: string): string;
