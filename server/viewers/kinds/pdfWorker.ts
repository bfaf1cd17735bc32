// Begins to work by being loaded.
import 'pdfjs-dist/build/pdf.worker.mjs';
