import { ref } from 'vue'

/** Whether the page-loading indicator shows. Pages drive it around their own long operations. */
export const pageLoading = ref(false)

export const loadingIndicator = {
  start: () => void (pageLoading.value = true),
  finish: () => void (pageLoading.value = false),
}
