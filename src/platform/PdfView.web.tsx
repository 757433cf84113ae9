/*
 * Opens a PDF with pdf.js and draws each page on a canvas of its own once that page comes into
 * range. The effect opens the document, a spinner shows until it is there, and a failure shows the
 * retry view instead. A retry raises `attempt`, which runs the effect again. All pages read from
 * the one opened document, which the effect's cleanup destroys.
 */
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { useContext, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { themeConstants } from '../theme';
import { whileMoving } from './exchange';
import { FailedView } from './FailedView';
import { wantedCode } from './wantedCode';

/** Shows all pages of a PDF below each other, as wide as the screen. */
export function PdfView({ uri }: { uri: string }) {
  const [document, setDocument] = useState<PDFDocumentProxy>();
  const [failed, setFailed] = useState(false);
  const [attempt, setAttempt] = useState(1);
  const Failed = useContext(FailedView);
  useEffect(() => {
    // Clears the previous result first, so that a retry or a new address shows the spinner and not
    // the old failure or document.
    setFailed(false);
    setDocument(undefined);
    const opening = openDocument(uri);
    opening.then(setDocument, () => setFailed(true));
    // Goes through the promise, so that a document that finishes opening after the cleanup is
    // destroyed too. The failure itself is already handled above, so it is ignored here.
    return () => void opening.then((opened) => opened.destroy()).catch(() => {});
  }, [uri, attempt]);

  if (failed) {
    return (
      <View style={styles.centre}>
        <Failed onRetry={() => setAttempt(attempt + 1)} />
      </View>
    );
  }
  if (!document)
    return <ActivityIndicator style={styles.centre} color={themeConstants.MAIN_COLOR} aria-label="加载中" />;
  return (
    <ScrollView style={styles.pages} contentContainerStyle={styles.list}>
      {Array.from({ length: document.numPages }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a page is its number
        <Page key={index} document={document} number={index + 1} />
      ))}
    </ScrollView>
  );
}

async function openDocument(url: string) {
  const [{ getDocument }, worker] = await wantedCode(
    Promise.all([
      // The library's usual build doesn't run in the older browsers that the app supports.
      import('pdfjs-dist/legacy/build/pdf.mjs'),
      // The library finds its worker through this import, so it doesn't need a separate script file.
      import('pdfjs-dist/legacy/build/pdf.worker.mjs'),
    ]),
  );
  // Has to happen before `getDocument`, because the library looks for its worker in this global
  // variable. It then parses on the main thread.
  Object.assign(globalThis, { pdfjsWorker: worker });
  return whileMoving((end, moves) => {
    const opening = getDocument({ url });
    opening.onProgress = moves;
    end.addEventListener('abort', () => void opening.destroy());
    return opening.promise;
  });
}

/** Draws the page when it is scrolled near the screen. */
function Page({ document, number }: { document: PDFDocumentProxy; number: number }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const target = canvas.current!;
    const draw = async () => {
      const page = await document.getPage(number);
      const { width } = page.getViewport({ scale: 1 });
      // Draws in device pixels to stay sharp. For a page 600 wide on a canvas 400 wide with a
      // pixel ratio of 2, the scale is 800 / 600, so the canvas gets 800 pixels, shown at a width
      // of 400.
      const viewport = page.getViewport({ scale: (target.clientWidth * devicePixelRatio) / width });
      target.width = viewport.width;
      target.height = viewport.height;
      await page.render({ canvas: target, viewport }).promise;
    };
    const watch = new IntersectionObserver(
      ([entry]) => {
        if (!entry?.isIntersecting) return;
        // One drawing is enough, so scrolling away and back doesn't draw the page again.
        watch.disconnect();
        draw().catch(console.warn);
      },
      { rootMargin: '100% 0px' },
    );
    watch.observe(target);
    return () => watch.disconnect();
  }, [document, number]);
  return <canvas ref={canvas} role="img" aria-label={`第${number}页`} style={sheet} />;
}

const sheet = { width: '100%', minHeight: 200, backgroundColor: '#fff' } as const;

const styles = StyleSheet.create({
  pages: { flex: 1, backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  list: { gap: 8 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
