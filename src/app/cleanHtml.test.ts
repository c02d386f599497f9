/*
 * Compares cleaned HTML with the exact expected text, so the order of the kept styles matters too.
 */
import { expect, it } from 'vitest'
import { cleanHtml } from './cleanHtml'

// Indentation is rounded to steps of 40 pixels: 80px stays as two steps, 9999px is cut to five, or
// 200px, and negative values become none. A margin comes out as padding.
it.each([
  ['<p style="text-align: center">Tekst</p>', '<p style="text-align: center">Tekst</p>'],
  ['<p style="position: fixed; inset: 0; text-align: right" class="dialog" id="__velmora">Tekst</p>', '<p style="text-align: right">Tekst</p>'],
  ['<p style="background: url(https://example.com/x)">Tekst</p>', '<p>Tekst</p>'],
  ['<p style="padding-left: 80px; text-align: left">Tekst</p><p style="margin-left: 9999px">Tekst</p>', '<p style="text-align: left; padding-left: 80px">Tekst</p><p style="padding-left: 200px">Tekst</p>'],
  ['<p style="padding-left: -400px">Tekst</p><p style="margin-left: -400px">Tekst</p>', '<p>Tekst</p><p>Tekst</p>'],
  ['<img src="/cup.jpg" onerror="alert(1)"><script>alert(1)</script>', '<img src="/cup.jpg">'],
  ['<a href="javascript:alert(1)">x</a><a href="https://example.com">y</a>', '<a>x</a><a href="https://example.com">y</a>'],
])('%s becomes %s', (html, expected) => expect(cleanHtml(html)).toBe(expected))
