// Importing the module starts the worker.
import 'pdfjs-dist/build/pdf.worker.mjs';
